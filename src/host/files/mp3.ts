const RATE = 16000
const BIT_RATE = 96
const SLICE = 1152 * 200

/** Rewrites any recording that the browser can play as mp3, 16 kHz, one channel. */
export async function encodeMp3(recording: Blob): Promise<Blob> {
  const { Mp3Encoder } = await import('@breezystack/lamejs')
  // Decoding brings the sound to the rate of its context.
  const context = new OfflineAudioContext(1, 1, RATE)
  const samples = (await context.decodeAudioData(await recording.arrayBuffer())).getChannelData(0)

  const encoder = new Mp3Encoder(1, RATE, BIT_RATE)
  const pieces: BlobPart[] = []
  for (let at = 0; at < samples.length; at += SLICE) {
    const slice = Int16Array.from(samples.subarray(at, at + SLICE), (value) => Math.max(-1, Math.min(1, value)) * 0x7fff)
    pieces.push(new Uint8Array(encoder.encodeBuffer(slice)))
    // Lets the screen move on between the slices of a long recording.
    await new Promise((resolve) => setTimeout(resolve))
  }
  pieces.push(new Uint8Array(encoder.flush()))
  return new Blob(pieces, { type: 'audio/mpeg' })
}
