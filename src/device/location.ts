export interface PositionAddress { province: string; city: string; district: string; street: string; streetNum: string; poiName: string; formatted: string }
/** GCJ-02, as Chinese maps use it. */
export interface Position { longitude: number; latitude: number; accuracy: number; address?: PositionAddress }

export async function currentPosition(_options: { address?: boolean; timeout?: number } = {}): Promise<Position> { throw new Error('not built yet') }
/** Opens the phone's map at a place. */
export function openMap(_place: { longitude: number; latitude: number; name?: string; address?: string }): void { }
