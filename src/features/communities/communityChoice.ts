import { reactive, shallowReactive } from 'vue'
import { type AuthorizedCommunity, listAuthorizedCommunities } from '@/common/api/res'
import { failedLoad, type RecordState } from '@/mixins/loading/recordState'
import { getStorage, setStorage } from '@/runtime'

/**
 * Storage key of the community chosen last. A page that needs a community starts with this community, unless the page names another.
 * The entry is removed when the user logs out or changes the account or the organisation.
 */
const lastCommunityKey = 'GlobalCommunityInfo'

export interface CommunityChoiceOptions {
  /** Each choice becomes the community with which the next page starts. */
  isChangeGlobal: boolean
  /** Also emits `changeCommunity` for the choice with which the page starts, even before the list of communities has loaded. */
  isNeedInitEmit: boolean
  /** Id of the community with which the page starts; 0: the page names none. */
  initCommunityId: number
  /** False if the page may also work on all communities. A tap on the chosen community then removes the choice. */
  communityRequired: boolean
}

/** Chosen community; `id` and `name` are empty if there is none. */
export interface ChosenCommunity {
  id: number | ''
  name: string
}

/** Holds the community that a page works on. `announce` gets each choice; undefined if the page starts with all communities. */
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

  /**
   * Starts the page without waiting for the list. If the page names a community, `load` makes the choice instead. Otherwise a page
   * that may work on all communities starts with all of them. Any other page starts with the community chosen last or, if there is
   * none, with the first community of the list, which `load` chooses.
   */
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
