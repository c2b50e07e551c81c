import { reactive, shallowReactive } from 'vue'
import { type AuthorizedCommunity, listAuthorizedCommunities } from '@/common/api/res'
import { failedLoad, type RecordState } from '@/mixins/loading/recordState'
import { getStorage, setStorage } from '@/runtime'

/** The community last chosen anywhere. It follows the user from page to page, until a logout or another organisation. */
const lastCommunityKey = 'GlobalCommunityInfo'

export interface CommunityChoiceOptions {
  /** Every choice becomes the one that the next page starts with. */
  isChangeGlobal: boolean
  /** What is chosen at the start without asking the server is announced too. */
  isNeedInitEmit: boolean
  /** To be chosen at the start; 0: none. */
  initCommunityId: number
  /** false: the page may work on all communities, and a second tap takes the choice back. */
  communityRequired: boolean
}

/** Empty for none. */
export interface ChosenCommunity {
  id: number | ''
  name: string
}

/** Which community a page works on; `announce` hears of each choice, without a community for all of them. */
export function createCommunityChoice(options: Readonly<CommunityChoiceOptions>, announce: (community?: ChosenCommunity) => void) {
  const chosen = reactive<ChosenCommunity>({ id: '', name: '' })
  const list = shallowReactive({ communities: [] as AuthorizedCommunity[], state: 'loading' as RecordState })

  function take({ communityId, communityName }: AuthorizedCommunity) {
    Object.assign(chosen, { id: communityId, name: communityName })
  }

  function choose(community: AuthorizedCommunity) {
    take(community)
    if (options.isChangeGlobal) setStorage(lastCommunityKey, community)
    announce({ ...chosen })
  }

  /** The choice that needs no answer from the server. */
  function start() {
    if (options.initCommunityId) return
    const last = options.communityRequired && getStorage<AuthorizedCommunity>(lastCommunityKey)
    if (last) take(last)
    if (!options.isNeedInitEmit) return
    if (last) announce({ ...chosen })
    else if (!options.communityRequired) announce()
  }

  async function load() {
    list.state = 'loading'
    try {
      list.communities = (await listAuthorizedCommunities()).data ?? []
      list.state = 'ready'
    } catch (failure) {
      list.state = failedLoad(failure)
      return
    }
    const { initCommunityId, communityRequired } = options
    const first = initCommunityId
      ? list.communities.find(({ communityId }) => communityId === initCommunityId)
      : communityRequired && list.communities[0]
    if (first && !chosen.id) choose(first)
  }

  function tap(community: AuthorizedCommunity) {
    if (options.communityRequired || community.communityId !== chosen.id) return choose(community)
    Object.assign(chosen, { id: '', name: '' })
    announce({ ...chosen })
  }

  return { chosen, list, start, load, tap }
}
