/// <reference types="vite/client" />

// The package's published types bring those of Node along, and with them built-ins that old web views lack.
declare module 'qrcode' {
  export function toDataURL(text: string, options?: { margin?: number; width?: number }): Promise<string>
  /** An SVG drawing. */
  export function toString(text: string, options?: { margin?: number }): Promise<string>
}
