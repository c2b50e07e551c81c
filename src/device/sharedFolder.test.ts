// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { clearStorage } from '@/runtime'
import { sharedFolder } from './sharedFolder'

const folder = '/storage/emulated/0/Config/'

// The root of the storage is there from the start. Neither writing a file nor creating a folder
// makes a missing parent folder.
test('folders are made level by level, and files outlive a clearing of the store', async () => {
  expect(await sharedFolder.exists('/storage/emulated/0/')).toBe(true)
  expect(await sharedFolder.exists(folder)).toBe(false)
  await expect(sharedFolder.writeText(`${folder}a.json`, '{}')).rejects.toThrow('No folder')
  await expect(sharedFolder.createFolder(`${folder}deep/`)).rejects.toThrow('No folder')

  await sharedFolder.createFolder(folder)
  await sharedFolder.writeText(`${folder}a.json`, '{"code":1}')
  // The files must be kept apart from the store that this call empties.
  clearStorage()
  expect(await sharedFolder.readText(`${folder}a.json`)).toBe('{"code":1}')
  expect(await sharedFolder.exists(`${folder}b.json`)).toBe(false)
  // The folder exists by now, but a folder can't be read as a file.
  await expect(sharedFolder.readText(folder)).rejects.toThrow('No file')
})
