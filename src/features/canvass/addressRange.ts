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

/** Part of a community to which a list of houses is limited. Without an address there is no limit. */
export interface AddressRange {
  addrId?: AddrNode['addrId']
  /** Level of the address: 1 community, 2 group, 3 building, 4 unit. */
  addrLevel?: number
  /**
   * Names of the chosen levels below the community, such as "南苑/1幢". If the user chose only a community from a list, the text is the
   * community's name.
   */
  text: string
}

const lowestLevel = 4
const placeholder: SelectedAddrNode = { id: -1, name: '请选择' }

/**
 * State of the sheet in which the user chooses a range, level by level. The page keeps this state, so that the sheet opens again at
 * the last choice. With a list of communities, the user can also choose a community, or none.
 */
export function createAddressChoice(from: Community | Community[]) {
  const isFixed = !Array.isArray(from)
  const communities = (isFixed ? [from] : from).map(({ communityId, communityName }): AddrNode => ({
    addrId: communityId,
    name: communityName,
  }))
  const only = communities.length === 1 ? communities[0] : undefined
  /** Chosen levels, from the community down. */
  const path = ref<SelectedAddrNode[]>(only ? [{ id: only.addrId, name: isFixed ? '小区' : only.name }] : [])
  const confirmed = ref<SelectedAddrNode[]>()
  /** Loaded addresses, by the id of the address above them. */
  const below = reactive(new Map<AddrNode['addrId'], AddrNode[]>())
  const level = ref(0)
  const tabs = computed(() => (path.value.length < lowestLevel ? [...path.value, placeholder] : path.value))
  const parent = computed(() => path.value[level.value - 1])
  const nodes = computed(() => (level.value ? parent.value && below.get(parent.value.id) : communities))

  /** Loads the addresses below an address and shows them, unless the choice has changed meanwhile. */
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

    /** Restores the range confirmed last. Before the first confirmation, the tapped levels stay. */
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

    /** Chooses an address. A second tap on it undoes this choice, and with it the choices on the levels below. */
    async tap({ addrId, name }: AddrNode): Promise<void> {
      if (isFixed && !level.value) return
      const isOn = path.value[level.value]?.id === addrId
      path.value = [...path.value.slice(0, level.value), ...(isOn ? [] : [{ id: addrId, name }])]
      if (!isOn && path.value.length < lowestLevel) await enter(addrId)
    },

    /** Returns the choice down to the shown level. Example: on the first level, the range is the whole community. */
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

/** Lets the user choose a range. Returns undefined if the user closes the sheet without a confirmation. */
export function chooseAddressRange(choice: AddressChoice): Promise<AddressRange | undefined> {
  void choice.open()
  return openPopup(() => import('./select-addr-popup.vue'), { choice }, undefined)
}
