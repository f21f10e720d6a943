type Listener = (payload?: unknown) => void

const listeners = new Map<string, Set<Listener>>()

/** App-wide events; they reach hidden pages too. Returns a function that ends the listening. */
export function onEvent(name: string, listener: Listener): () => void {
  if (!listeners.has(name)) listeners.set(name, new Set())
  listeners.get(name)!.add(listener)
  return () => offEvent(name, listener)
}

export function offEvent(name: string, listener?: Listener): void {
  if (listener) listeners.get(name)?.delete(listener)
  else listeners.delete(name)
}

export function emitEvent(name: string, payload?: unknown): void {
  for (const listener of [...(listeners.get(name) ?? [])]) listener(payload)
}
