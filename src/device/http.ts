export interface HttpRequest {
  url: string
  method: 'GET' | 'POST'
  /** Values of undefined are left out, here and in the body. */
  query?: Record<string, unknown>
  body?: unknown
  headers?: Record<string, string>
  /** In ms; 60000 when absent or 0. */
  timeout?: number
}
export interface HttpAnswer { statusCode: number; data: unknown }
/** What every operation here rejects with when no answer came: "request:fail timeout" ... */
export interface HttpFailure { errMsg: string }

export interface UploadRequest {
  url: string
  filePath: string
  /** The form's name for the file. */
  name: string
  /** The file's own name in the form. */
  fileName?: string
  formData?: Record<string, string>
  headers?: Record<string, string>
  timeout?: number
  onProgress?(percent: number): void
}
export interface DownloadRequest { url: string; headers?: Record<string, string>; timeout?: number }

/** Redirects are not followed; one whose answer can't be read counts as 302 without a body. */
export async function httpRequest(_request: HttpRequest): Promise<HttpAnswer> { throw new Error('not built yet') }
export async function uploadFile(_request: UploadRequest): Promise<{ statusCode: number; data: string }> { throw new Error('not built yet') }
export async function downloadFile(_request: DownloadRequest): Promise<{ statusCode: number; tempFilePath: string }> { throw new Error('not built yet') }
