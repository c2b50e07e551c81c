import { computed, ref, shallowRef } from 'vue'
import type { CallShare } from '@/common/api/callAllocation'
import { matchesSearch } from '@/common/utils/matchesSearch'

/** Person who makes calls, or checks them. */
export interface CallTaker {
  userCode: string
  nick: string
  phone: string
  /** Number of calls that the person has already. */
  totalCount: number
}

/** Holds how waiting calls are allocated to people. The search hides people, but keeps their ticks and numbers. */
export function createCallShares<Person extends CallTaker>() {
  const opList = shallowRef<Person[]>([])
  const checkedUserCode = ref<string[]>([])
  const searchText = ref('')
  /** Number of calls for each person, by the person's code. Null: the user has emptied the field. */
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
    /** Starts an allocation. People who were ticked before stay ticked. */
    begin(people: Person[]) {
      opList.value = people
      clearNumbers()
    },
    toggle: (person: Person) => void (isChecked(person) ? uncheck([person]) : check(person)),
    /** Ticks the shown people and no others. If all shown people are ticked already, unticks them; hidden people stay ticked. */
    toggleAll() {
      if (isAllChecked.value) uncheck(filterOpList.value)
      else checkedUserCode.value = filterOpList.value.map(({ userCode }) => userCode)
    },
    /** Stores the number of calls for a person. A number above 0 also ticks the person. */
    type(person: Person, number: number | null) {
      disNums.value[person.userCode] = number
      if (number && !isChecked(person)) check(person)
    },
    /** Splits the calls evenly among the people who are ticked and shown. The first of them get the remainder. */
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
    /** Returns the number of calls for each ticked person, which may be 0. */
    shares: (): CallShare[] =>
      opList.value.filter(isChecked).map(({ phone, userCode, nick }) => ({ phone, userCode, nick, num: disNums.value[userCode] ?? 0 })),
  }
}

export const sumOf = (shares: CallShare[]) => shares.reduce((sum, { num }) => sum + num, 0)
