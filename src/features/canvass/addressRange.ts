import { computed, reactive, ref } from 'vue'
import { type AddrNode, listNextAddrNodes } from '@/common/api/res'
import { sayFailure } from '@/common/utils/requestFailures'
import { openPopup, withBusy } from '@/runtime'

export interface SelectedAddrNode {
  id: AddrNode['addrId']
  name: string
}

export interface Community {
  communityId: AddrNode['addrId']
  communityName: string
}

/** A part of a community to which a list of houses is limited; without an address there is no limit. */
export interface AddressRange {
  addrId?: AddrNode['addrId']
  /** 1 the community, 2 a group, 3 a building, 4 a unit. */
  addrLevel?: number
  /** The names below the community; of a community that was chosen its own. */
  text: string
}

const lowestLevel = 4
const placeholder: SelectedAddrNode = { id: -1, name: '请选择' }

/**
 * Where the user stands in the choice of a range, level by level. The page keeps it, so that the next opening goes on from there.
 * Of a list of communities one is chosen as well, or none.
 */
export function createAddressChoice(from: Community | Community[]) {
  const isFixed = !Array.isArray(from)
  const communities = (isFixed ? [from] : from).map(({ communityId, communityName }): AddrNode => ({
    addrId: communityId,
    name: communityName,
  }))
  const only = communities.length === 1 ? communities[0] : undefined
  /** From the community down to the last choice. */
  const path = ref<SelectedAddrNode[]>(only ? [{ id: only.addrId, name: isFixed ? '小区' : only.name }] : [])
  const confirmed = ref<SelectedAddrNode[]>()
  /** What lies below an address, by its id. */
  const below = reactive(new Map<AddrNode['addrId'], AddrNode[]>())
  const level = ref(0)
  const tabs = computed(() => (path.value.length < lowestLevel ? [...path.value, placeholder] : path.value))
  const parent = computed(() => path.value[level.value - 1])
  const nodes = computed(() => (level.value ? parent.value && below.get(parent.value.id) : communities))

  /** Loads what lies below an address and shows it, unless the choice has changed meanwhile. */
  async function enter(parentId: AddrNode['addrId']): Promise<void> {
    if (!below.has(parentId)) {
      const reply = await withBusy('', () => listNextAddrNodes(parentId)).catch(sayFailure)
      if (!reply) return
      below.set(parentId, reply.data?.retLst ?? [])
    }
    const position = path.value.findIndex(({ id }) => id === parentId)
    if (position === path.value.length - 1) level.value = position + 1
  }

  return {
    tabs,
    level,
    nodes,
    isChosen: ({ addrId }: AddrNode) => path.value[level.value]?.id === addrId,

    /** The range chosen last stands there again; before the first one, whatever was tapped. */
    async open(): Promise<void> {
      if (confirmed.value) path.value = confirmed.value
      level.value = Math.min(level.value, tabs.value.length - 1)
      const [community] = path.value
      if (community && !below.has(community.id)) await enter(community.id)
    },

    async showLevel(position: number): Promise<void> {
      level.value = position
      if (position && !nodes.value) await enter(parent.value!.id)
    },

    /** Tapped again, a choice is taken back, with all below it. */
    async tap({ addrId, name }: AddrNode): Promise<void> {
      if (isFixed && !level.value) return
      const isOn = path.value[level.value]?.id === addrId
      path.value = [...path.value.slice(0, level.value), ...(isOn ? [] : [{ id: addrId, name }])]
      if (!isOn && path.value.length < lowestLevel) await enter(addrId)
    },

    /** Counts down to the level that shows: on the first one, that is the whole community. */
    confirm(): AddressRange {
      confirmed.value = path.value
      const chosen = path.value.slice(0, level.value + 1)
      if (!chosen.length) return { text: '' }
      const named = isFixed || chosen.length > 1 ? chosen.slice(1) : chosen
      return { addrId: chosen[chosen.length - 1].id, addrLevel: chosen.length, text: named.map(({ name }) => name).join('/') }
    },
  }
}

export type AddressChoice = ReturnType<typeof createAddressChoice>

/** The range confirmed; undefined when the choice was left. */
export function chooseAddressRange(choice: AddressChoice): Promise<AddressRange | undefined> {
  void choice.open()
  return openPopup(() => import('./select-addr-popup.vue'), { choice }, undefined)
}
