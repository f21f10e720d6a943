import { displayAddress } from './localFile'

export interface AudioPlayerEvents {
  play?: () => void
  /** Also after `stop`, and when another player starts. */
  pause?: () => void
  ended?: () => void
  error?: () => void
}

export interface AudioPlayer {
  /** Local path or address. */
  source: string
  readonly paused: boolean
  play: () => void
  pause: () => void
  stop: () => void
}

let playing: AudioPlayer | undefined

document.addEventListener('visibilitychange', () => {
  if (document.hidden) playing?.stop()
})

/** One player sounds at a time, and none while the app is in the background. */
export function createAudioPlayer(events: AudioPlayerEvents = {}): AudioPlayer {
  const audio = new Audio()
  let source = ''
  audio.onplay = () => events.play?.()
  audio.onpause = () => events.pause?.()
  audio.onended = () => events.ended?.()
  audio.onerror = () => events.error?.()

  const player: AudioPlayer = {
    get source() {
      return source
    },
    set source(value) {
      if (value === source) return
      source = value
      if (value) audio.src = displayAddress(value)
      else audio.removeAttribute('src')
    },
    get paused() {
      return audio.paused
    },
    play() {
      if (playing !== player) playing?.stop()
      playing = player
      // A refused or broken source reports itself through the error event; a pause before the start is none.
      audio.play().catch((error: Error) => {
        if (error.name === 'NotAllowedError') events.error?.()
      })
    },
    pause: () => audio.pause(),
    stop() {
      audio.pause()
      audio.currentTime = 0
    },
  }
  return player
}
