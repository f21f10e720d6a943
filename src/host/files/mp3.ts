import { Mp3Encoder } from '@breezystack/lamejs'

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

/** Writes the microphone's sound as mp3 while it comes in; returns how to end the file. */
export async function writeMp3(microphone: MediaStream): Promise<() => Blob> {
  const { context, source } = listen(microphone)
  const address = URL.createObjectURL(new Blob([tap], { type: 'text/javascript' }))
  await context.audioWorklet.addModule(address).finally(() => URL.revokeObjectURL(address))
  await context.resume()

  const encoder = new Mp3Encoder(1, context.sampleRate, BIT_RATE)
  const pieces: Uint8Array<ArrayBuffer>[] = []
  const node = new AudioWorkletNode(context, 'tap')
  node.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
    const samples = Int16Array.from(data, (value) => Math.max(-1, Math.min(1, value)) * 0x7fff)
    pieces.push(new Uint8Array(encoder.encodeBuffer(samples)))
  }
  // Sound is only pulled through nodes that lead to the speaker; this one passes on silence.
  source.connect(node).connect(context.destination)

  return () => {
    node.port.onmessage = null
    void context.close()
    return new Blob([...pieces, new Uint8Array(encoder.flush())], { type: 'audio/mpeg' })
  }
}
