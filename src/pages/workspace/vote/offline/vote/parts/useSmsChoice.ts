import { ref } from 'vue'
import { parseJson } from '@/common/utils/parseJson'
import { getStorage, setStorage } from '@/runtime'

interface SmsChoice {
  subjectCode: string
  isSendSms: boolean
}

const key = 'subjectIsSendSmsList'

function storedChoices(): SmsChoice[] {
  const choices = parseJson(getStorage<string>(key))
  return Array.isArray(choices) ? choices : []
}

/** Choice whether voters receive their join code by SMS. The phone remembers the last choice for each meeting. */
export function useSmsChoice(subjectCode: string) {
  const isSendSms = ref(storedChoices().some((choice) => choice.subjectCode === subjectCode && choice.isSendSms))

  function choose(isChosen: boolean) {
    isSendSms.value = isChosen
    const others = storedChoices().filter((choice) => choice.subjectCode !== subjectCode)
    setStorage(key, JSON.stringify([...others, { subjectCode, isSendSms: isChosen }]))
  }

  return { isSendSms, choose }
}
