import { toast } from '@/runtime'

/** Whether settings can be saved; what is still missing is said. */
export async function isComplete(missing: string | undefined): Promise<boolean> {
  if (missing) void toast(missing)
  return !missing
}
