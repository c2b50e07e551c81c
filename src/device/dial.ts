export async function callNumber(_phone: string): Promise<void> { throw new Error('not built yet') }
