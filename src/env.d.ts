/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * Values arrive as text, so even "0" and "false" are truthy.
   */
  readonly [setting: `VITE_${string}`]: string | undefined
}

declare module 'virtual:icons.css'
declare module 'postcss-pxtorem'
