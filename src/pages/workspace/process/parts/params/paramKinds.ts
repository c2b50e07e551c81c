import type { BuildingTypes, ProjectDocument } from '@/common/api/processes'

export interface Topic {
  val: string
}

/** Entry of the house groups or the partitions. */
export type HouseGroup = Partial<Record<'groupName' | 'partitionName' | 'ownerNum', string>>

interface Conversion {
  /** Turns the server's value into the value of the field. A missing value becomes an empty field. */
  read: (sent: unknown) => unknown
  /** Returns the value to send. undefined: the field isn't sent. */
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

/** Keeps at least one entry in the field, so that the user can write. A single empty entry isn't sent. */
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

/** Kinds of fields, with the conversions from the server's value and back. */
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
    (sent) => (sent || []).map((val) => ({ val: val ?? '' })),
    (shown) => shown.map(({ val }) => val),
  ),
  documents: conversion<ProjectDocument[], ProjectDocument[]>((sent) => sent || [], asItIs),
  buildingTypes: conversion<BuildingTypes, BuildingTypes>((sent) => (sent && Object.keys(sent).length ? sent : { ...noTypes }), asItIs),
  groups: groupsBy('groupName'),
  partitions: groupsBy('partitionName'),
}

export type Kind = keyof typeof paramKinds
