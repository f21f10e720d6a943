import { noteMicrophoneOpened } from '../device/permissions'
import { keepFile } from './localFile'

export interface RecorderEvents {
  started?: () => void
  /** With the local path of the mp3 file. */
  stopped?: (path: string) => void
  /** Contains "permission" when the user refused the microphone. */
  error?: (message: string) => void
}

export interface Recorder {
  start: () => void
  stop: () => void
}

const LONGEST = 600_000

function messageOf(error: unknown): string {
  const { name, message } = error as Error
  return name === 'NotAllowedError' ? 'permission denied' : message
}

async function record(signal: AbortSignal, started: () => void): Promise<Blob> {
  if (!navigator.mediaDevices) throw new Error('当前浏览器不支持录音')
  const { writeMp3 } = await import('./mp3')
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  noteMicrophoneOpened()
  try {
    const finish = await writeMp3(microphone)
    started()
    if (!signal.aborted) await new Promise((resolve) => signal.addEventListener('abort', resolve))
    return finish()
  } finally {
    microphone.getTracks().forEach((track) => track.stop())
  }
}

/** Records the microphone to an mp3 file: 16 kHz, one channel, 600 s at most. */
export function createRecorder(events: RecorderEvents): Recorder {
  let running: AbortController | undefined

  async function start() {
    if (running) return
    const run = (running = new AbortController())
    let limit: ReturnType<typeof setTimeout> | undefined
    try {
      const sound = await record(run.signal, () => {
        limit = setTimeout(stop, LONGEST)
        events.started?.()
      })
      events.stopped?.(keepFile(sound, 'record.mp3'))
    } catch (error) {
      if (running === run) running = undefined
      events.error?.(messageOf(error))
    } finally {
      clearTimeout(limit)
    }
  }

  function stop() {
    running?.abort()
    running = undefined
  }

  return { start, stop }
}
