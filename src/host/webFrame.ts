import { type Ref, onScopeDispose } from 'vue'

/** Calls `receive` for each message that the page in this frame posts; those of other windows are dropped. */
export function useFrameMessages(
  frame: Readonly<Ref<HTMLIFrameElement | null>>,
  receive: (message: unknown, origin: string) => void,
): void {
  const listen = ({ source, origin, data }: MessageEvent) => {
    if (source && source === frame.value?.contentWindow) receive(data, origin)
  }
  window.addEventListener('message', listen)
  onScopeDispose(() => window.removeEventListener('message', listen))
}
