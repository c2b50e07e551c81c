/// <reference types="vite/client" />

// Types of the package `qrcode`. Its published types include those of Node, and so would allow built-ins that old web views lack.
declare module 'qrcode' {
  export function toDataURL(text: string, options?: { margin?: number; width?: number }): Promise<string>
  /** Returns the code as an SVG drawing. */
  export function toString(text: string, options?: { margin?: number }): Promise<string>
}
