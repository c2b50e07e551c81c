/** Renders Markdown as HTML. The renderer loads with the first text that needs it. */
export async function renderMarkdown(text: string): Promise<string> {
  // A web view that has `Object.hasOwn`, the newest built-in of `polyfills.ts`, has all of them.
  if (!('hasOwn' in Object)) await import('./polyfills')
  const { marked } = await import('marked')
  return marked.parse(text, { async: false, breaks: true, gfm: true })
}
