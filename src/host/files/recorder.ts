import type { Mp3Writer } from './mp3'

/** Records mp3: 16 kHz, one channel. Holds the microphone until it is closed. */
export type Recorder = Mp3Writer

async function openMicrophone(): Promise<MediaStream | undefined> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  } catch (error) {
    if ((error as Error).name === 'NotAllowedError') return undefined
    throw error
  }
}

/** Opens the microphone, for which the system may ask the user; undefined when it is refused. */
export async function openRecorder(): Promise<Recorder | undefined> {
  if (!navigator.mediaDevices) throw new Error('当前浏览器不支持录音')
  const { openMp3Writer } = await import('./mp3')
  const microphone = await openMicrophone()
  if (!microphone) return undefined
  const release = () => microphone.getTracks().forEach((track) => track.stop())
  try {
    const writer = await openMp3Writer(microphone)
    return {
      ...writer,
      close() {
        writer.close()
        release()
      },
    }
  } catch (error) {
    release()
    throw error
  }
}
