/** The renderer comes with the first text that needs it. */
export async function renderMarkdown(text: string): Promise<string> {
  // The newest built-in of the list tells whether this web view needs any.
  if (!('hasOwn' in Object)) await import('./polyfills')
  const { marked } = await import('marked')
  return marked.parse(text, { async: false, breaks: true, gfm: true })
}
