import { Mp3Encoder } from '@breezystack/lamejs'

export interface Mp3Writer {
  /** Keeps the sound from now on, and tells when the first of it has come. */
  start: (started: () => void) => void
  /** The file of what was kept. */
  stop: () => Blob
  close: () => void
}

const RATE = 16000
const BIT_RATE = 96

const tap = `registerProcessor('tap', class extends AudioWorkletProcessor {
  process([[samples]]) {
    if (samples) this.port.postMessage(samples.slice())
    return true
  }
})`

function listen(microphone: MediaStream): { context: AudioContext; source: AudioNode } {
  const wanted = new AudioContext({ sampleRate: RATE })
  try {
    return { context: wanted, source: wanted.createMediaStreamSource(microphone) }
  } catch {
    // Some browsers do not convert a microphone's rate; the file then keeps the device's own.
    void wanted.close()
    const context = new AudioContext()
    return { context, source: context.createMediaStreamSource(microphone) }
  }
}

/** Listens to the microphone from now on, so that nothing is missed between `start` and `stop`. */
export async function openMp3Writer(microphone: MediaStream): Promise<Mp3Writer> {
  const { context, source } = listen(microphone)
  const address = URL.createObjectURL(new Blob([tap], { type: 'text/javascript' }))
  await context.audioWorklet.addModule(address).finally(() => URL.revokeObjectURL(address))

  let encoder: Mp3Encoder
  let pieces: Uint8Array<ArrayBuffer>[] = []
  let take: ((sound: Float32Array) => void) | undefined
  const node = new AudioWorkletNode(context, 'tap')
  node.port.onmessage = ({ data }: MessageEvent<Float32Array>) => take?.(data)
  // Sound is only pulled through nodes that lead to the speaker; this one passes on silence.
  source.connect(node).connect(context.destination)
  void context.resume()

  return {
    start(started) {
      encoder = new Mp3Encoder(1, context.sampleRate, BIT_RATE)
      pieces = []
      take = (sound) => {
        if (!pieces.length) started()
        const samples = Int16Array.from(sound, (value) => Math.max(-1, Math.min(1, value)) * 0x7fff)
        pieces.push(new Uint8Array(encoder.encodeBuffer(samples)))
      }
      // Some browsers let sound run only after a touch, and a call stops it.
      void context.resume()
    },
    stop() {
      take = undefined
      return new Blob([...pieces, new Uint8Array(encoder.flush())], { type: 'audio/mpeg' })
    },
    close: () => void context.close(),
  }
}
