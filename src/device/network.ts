export interface NetworkStatus { isConnected: boolean; networkType: string }

/** "wifi", "2g" ... "5g", "unknown", or "none". */
export async function networkType(): Promise<string> { return 'wifi' }
export function onNetworkChange(_handler: (status: NetworkStatus) => void): () => void { return () => {} }
