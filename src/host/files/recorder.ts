import { noteMicrophoneOpened } from '../device/permissions'
import { keepFile } from './localFile'
import { encodeMp3 } from './mp3'

export interface RecorderEvents {
  started?: () => void
  /** The local path of the mp3 file; empty when it was stopped before the microphone opened. */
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

/** Records the microphone to an mp3 file: 16 kHz, one channel, 600 s at most. */
export function createRecorder(events: RecorderEvents): Recorder {
  let wanted = false
  let running: MediaRecorder | undefined
  let busy = false

  async function record() {
    if (!navigator.mediaDevices) throw new Error('当前浏览器不支持录音')
    const microphone = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
    const close = () => microphone.getTracks().forEach((track) => track.stop())
    noteMicrophoneOpened()
    if (!wanted) {
      close()
      events.started?.()
      return ''
    }
    try {
      const pieces: Blob[] = []
      const recorder = new MediaRecorder(microphone)
      recorder.ondataavailable = ({ data }) => pieces.push(data)
      const ended = new Promise<void>((resolve, reject) => {
        recorder.onstop = () => resolve()
        recorder.onerror = () => reject(new Error('录音中断'))
      })
      recorder.start()
      running = recorder
      const limit = setTimeout(stop, LONGEST)
      events.started?.()
      await ended.finally(() => clearTimeout(limit))
      return keepFile(await encodeMp3(new Blob(pieces, { type: recorder.mimeType })), 'record.mp3')
    } finally {
      running = undefined
      close()
    }
  }

  function start() {
    wanted = true
    if (busy) return
    busy = true
    record()
      .finally(() => (busy = false))
      .then((path) => events.stopped?.(path))
      .catch((error) => events.error?.(messageOf(error)))
  }

  function stop() {
    wanted = false
    if (running?.state === 'recording') running.stop()
  }

  return { start, stop }
}
