import { displayAddress } from '../files/localFile'
import { PartLost } from '../network'

async function loadDetector() {
  const [{ BarcodeDetector, prepareZXingModule }, { default: wasm }] = await Promise.all([
    import('barcode-detector/ponyfill'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  // The library would fetch its decoder from a foreign host.
  prepareZXingModule({ overrides: { locateFile: () => wasm } })
  return new BarcodeDetector({ formats: ['qr_code', 'ean_8', 'ean_13'] })
}

/** The text of the code in a picture (local path or address), or the empty text when there is none. */
export async function readBarcode(picture: string): Promise<string> {
  const detector = await loadDetector()
  const image = new Image()
  image.src = displayAddress(picture)
  try {
    await image.decode()
    return (await detector.detect(image))[0]?.rawValue ?? ''
  } catch {
    return ''
  }
}

/** Shows the camera in the video element and reports each code as it comes into view; returns how to stop. */
export function scanBarcodes(
  video: HTMLVideoElement,
  onCode: (text: string) => void,
  onError: (message: string) => void = () => {},
): () => void {
  let stopped = false
  let camera: MediaStream | undefined

  const stop = () => {
    stopped = true
    camera?.getTracks().forEach((track) => track.stop())
    video.srcObject = null
  }

  const run = async () => {
    if (!navigator.mediaDevices) throw new Error('当前浏览器不支持扫码')
    camera = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment', width: { ideal: 1280 } },
    })
    if (stopped) return stop()
    video.srcObject = camera
    video.muted = true
    video.playsInline = true
    await video.play()
    const detector = await loadDetector()
    let last = ''
    while (!stopped) {
      // A frame is missing for a moment when the app comes back from the background.
      const codes = video.readyState < video.HAVE_CURRENT_DATA ? [] : await detector.detect(video)
      const text = codes[0]?.rawValue ?? ''
      if (text && text !== last && !stopped) onCode(text)
      last = text
      await new Promise((resolve) => setTimeout(resolve, 150))
    }
  }

  run().catch((error: Error) => {
    const wasStopped = stopped
    stop()
    if (wasStopped) return
    // That is no matter of the camera.
    if (error instanceof PartLost) throw error
    onError(error.message)
  })
  return stop
}
