import { computed, ref, shallowRef } from 'vue'
import type { CallShare } from '@/common/api/callAllocation'
import { matchesSearch } from '@/common/utils/matchesSearch'

/** Somebody who makes calls, or checks them. */
export interface CallTaker {
  userCode: string
  nick: string
  phone: string
  /** Calls that they hold already. */
  totalCount: number
}

/** How waiting calls are shared out. Ticks and numbers belong to the people, whoever of them the search shows. */
export function createCallShares<Person extends CallTaker>() {
  const opList = shallowRef<Person[]>([])
  const checkedUserCode = ref<string[]>([])
  const searchText = ref('')
  /** By the person's code; null: the field was emptied. */
  const disNums = ref<Record<string, number | null>>({})

  const filterOpList = computed(() => opList.value.filter(({ nick, phone }) => matchesSearch(searchText.value, nick, phone)))
  const isChecked = ({ userCode }: Person) => checkedUserCode.value.includes(userCode)
  const isAllChecked = computed(() => checkedUserCode.value.length > 0 && filterOpList.value.every(isChecked))

  const check = ({ userCode }: Person) => checkedUserCode.value.push(userCode)
  const uncheck = (people: Person[]) => {
    const codes = people.map(({ userCode }) => userCode)
    checkedUserCode.value = checkedUserCode.value.filter((code) => !codes.includes(code))
  }
  const clearNumbers = () => {
    disNums.value = {}
    for (const { userCode } of opList.value) disNums.value[userCode] = 0
  }

  return {
    opList,
    filterOpList,
    searchText,
    disNums,
    isChecked,
    isAllChecked,
    /** Whoever was ticked before still is. */
    begin(people: Person[]) {
      opList.value = people
      clearNumbers()
    },
    toggle: (person: Person) => void (isChecked(person) ? uncheck([person]) : check(person)),
    /** Ticks exactly those who are shown; taking that back leaves the ticks of the others. */
    toggleAll() {
      if (isAllChecked.value) uncheck(filterOpList.value)
      else checkedUserCode.value = filterOpList.value.map(({ userCode }) => userCode)
    },
    /** Whoever is given calls is ticked with it. */
    type(person: Person, number: number | null) {
      disNums.value[person.userCode] = number
      if (number && !isChecked(person)) check(person)
    },
    /** Among those who are ticked and shown; what is left over goes to the first of them. */
    splitEvenly(total: number) {
      clearNumbers()
      const takers = filterOpList.value.filter(isChecked)
      takers.forEach(({ userCode }, place) => {
        disNums.value[userCode] = Math.floor(total / takers.length) + (place < total % takers.length ? 1 : 0)
      })
    },
    reset() {
      searchText.value = ''
      checkedUserCode.value = []
      clearNumbers()
    },
    /** What those who are ticked get, which may be nothing. */
    shares: (): CallShare[] =>
      opList.value.filter(isChecked).map(({ phone, userCode, nick }) => ({ phone, userCode, nick, num: disNums.value[userCode] ?? 0 })),
  }
}

export const sumOf = (shares: CallShare[]) => shares.reduce((sum, { num }) => sum + num, 0)
