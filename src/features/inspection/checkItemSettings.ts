import type { EvalCheckItemNode } from '@/common/api/evalItems'
import { alike, copy } from '@/common/utils/copy'
import { walkTree } from '@/common/utils/utils'
import { type CheckItemSetting, getLocalEvalProjectInfo, newSetting, setLocalEvalProjectInfo } from './projectCopy'

export function getCheckItemSettings(assignCode: string): CheckItemSetting[] | null {
  const settings = getLocalEvalProjectInfo(assignCode, 'checkItemSettings')
  return settings?.length ? settings : null
}

/** Returns a copy of a check item's setting, which a form may edit. If several nodes have the code, the last one counts. */
export function findCheckItemSetting(assignCode: string, code: string): CheckItemSetting | null {
  let found: CheckItemSetting | null = null
  walkTree(getCheckItemSettings(assignCode), 'subNodes', (setting) => {
    if (alike(setting.code, code)) found = setting
  })
  return copy(found)
}

/** Replaces the setting of a top item, together with the settings below it. */
export function replaceCheckItemSetting(assignCode: string, code: string, edited: CheckItemSetting): void {
  const settings = getCheckItemSettings(assignCode)
  if (settings)
    setLocalEvalProjectInfo(
      assignCode,
      'checkItemSettings',
      settings.map((setting) => (alike(setting.code, code) ? edited : setting)),
    )
}

/** Creates the settings of a project that has none yet, all switched off. */
export function initCheckItemSettings(assignCode: string): void {
  const tree = getLocalEvalProjectInfo(assignCode, 'checkItem')
  if (!tree?.length || getLocalEvalProjectInfo(assignCode, 'checkItemSettings')) return
  setLocalEvalProjectInfo(assignCode, 'checkItemSettings', linkByParent(newSettings(tree, false)))
}

/**
 * Adapts the settings to the tree of check items: removes the settings of deleted items, and adds settings for new items, switched on.
 */
export function mergeCheckItemSettings(assignCode: string): void {
  const tree = getLocalEvalProjectInfo(assignCode, 'checkItem')
  if (!tree?.length) return
  const merged = mergeSettings(newSettings(tree, true), getCheckItemSettings(assignCode))
  setLocalEvalProjectInfo(assignCode, 'checkItemSettings', linkByParent(merged))
}

/** Returns a new setting for each check item, as a flat list. */
function newSettings(tree: EvalCheckItemNode[], open: boolean): CheckItemSetting[] {
  const settings: CheckItemSetting[] = []
  walkTree(tree, 'subNodes', (item) => {
    const { code, parentCode, assignDataName, leaf } = item
    const place = tree.includes(item) ? { leaf: false } : { parentCode, leaf: Boolean(leaf) }
    settings.push({ code, ...place, assignDataName, ...newSetting, open, nodeLevel: 1 })
  })
  return settings
}

function mergeSettings(fresh: CheckItemSetting[], stored: CheckItemSetting[] | null): CheckItemSetting[] {
  if (!stored) return fresh
  const known = new Map<string, CheckItemSetting>()
  for (const setting of withDepth(stored)) if (!known.has(setting.code)) known.set(setting.code, setting)
  const merged = new Map<string, CheckItemSetting>()
  for (const setting of withDepth(linkByParent(fresh))) {
    const { subNodes: _below, ...kept } = known.get(setting.code) ?? setting
    if (!merged.has(setting.code)) merged.set(setting.code, kept)
  }
  return [...merged.values()]
}

/** Returns all nodes of a tree as a flat list, parents first, each with its level. */
function withDepth(tree: CheckItemSetting[], nodeLevel = 1): CheckItemSetting[] {
  return tree.reduce<CheckItemSetting[]>(
    (flat, node) => flat.concat({ ...node, nodeLevel }, withDepth(node.subNodes ?? [], nodeLevel + 1)),
    [],
  )
}

/** Builds a tree from a flat list. A node whose parent isn't in the list comes to the top. */
function linkByParent(settings: CheckItemSetting[]): CheckItemSetting[] {
  const byCode = new Map(settings.map((setting) => [setting.code, setting]))
  return settings.filter((setting) => {
    const parent = byCode.get(setting.parentCode ?? '')
    if (parent) (parent.subNodes ??= []).push(setting)
    return !parent
  })
}
