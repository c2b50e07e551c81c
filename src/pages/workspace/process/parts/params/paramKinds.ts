import type { BuildingTypes, ProjectDocument } from '@/common/api/processes'

export interface Topic {
  val: string
}

/** An entry of the groups or partitions. */
export type HouseGroup = Partial<Record<'groupName' | 'partitionName' | 'ownerNum', string>>

interface Conversion {
  /** What the page edits; of nothing it makes an empty field. */
  read: (sent: unknown) => unknown
  /** undefined: it isn't sent at all. */
  send: (shown: unknown) => unknown
}
const conversion = <Sent, Shown>(read: (sent?: Sent | null) => Shown, send: (shown: Shown) => Sent | null | undefined) =>
  ({ read, send }) as Conversion

const asItIs = <Value>(value: Value) => value
const textOrNumber = (sent?: string | number | null) => sent || (sent === 0 ? 0 : '')
const text = conversion(textOrNumber, asItIs)

function numberOf(shown: string | number): number | null {
  const number = Number(shown)
  return Number.isNaN(number) ? null : number
}

/** There is always one to write in; as long as nothing stands in it, the server doesn't hear of it. */
const groupsBy = (name: 'groupName' | 'partitionName') =>
  conversion<HouseGroup[], HouseGroup[]>(
    (sent) => (sent?.length ? sent : [{ [name]: '', ownerNum: '' }]),
    (shown) => (shown.length === 1 && !shown[0][name] && !shown[0].ownerNum ? undefined : shown),
  )

const noTypes: BuildingTypes = {
  heightBuild: '',
  middleBuild: '',
  multiFloorBuild: '',
  villaBuild: '',
  combinedBuild: '',
  shopBuild: '',
  otherBuild: '',
}

/** The kinds of fields, and how they travel between page and server. */
export const paramKinds = {
  text,
  longText: text,
  date: text,
  phone: text,
  count: conversion(textOrNumber, numberOf),
  flag: conversion<number, boolean>(Boolean, Number),
  contactType: conversion<number, number | null>(
    (sent) => sent || null,
    (shown) => shown || undefined,
  ),
  topics: conversion<string[], Topic[]>(
    (sent) => (sent || []).map((val) => ({ val })),
    (shown) => shown.map(({ val }) => val),
  ),
  documents: conversion<ProjectDocument[], ProjectDocument[]>((sent) => sent || [], asItIs),
  buildingTypes: conversion<BuildingTypes, BuildingTypes>((sent) => (sent && Object.keys(sent).length ? sent : { ...noTypes }), asItIs),
  groups: groupsBy('groupName'),
  partitions: groupsBy('partitionName'),
}

export type Kind = keyof typeof paramKinds
