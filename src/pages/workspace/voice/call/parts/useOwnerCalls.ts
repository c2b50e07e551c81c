import { ref, type Ref, shallowRef } from 'vue'
import { type CalledSmsTemplate, type CallNumber, type CallVoterInfo, placeCall, type PlacedCall, sendOwnerSms } from '@/common/api/calls'
import { getUserInfo } from '@/common/utils/auth'
import { outcomeOf } from '@/common/utils/requestFailures'
import { getChosenCaller } from '@/features/calls/chosenCaller'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { useChange } from '@/mixins/saving/useChange'
import { ask } from '@/runtime'
import { checkCsCallAllow } from './callHours'
import { createCallTries } from './callTries'
import { type CallSummary, wrongNumber } from './callSummary'
import { realNumber } from './realNumber'
import { createVisitLookUp, type VisitList } from './visitLookUp'

const justCalled = outcomeTexts[317]

/** Calls the numbers of an owner and sends messages to them. */
export function useOwnerCalls(listVisits: VisitList, owner: Readonly<Ref<CallVoterInfo | undefined>>, summary: CallSummary) {
  /** Last called number, until the result of the call has been saved. */
  const called = shallowRef<CallNumber>()
  /** False if the response to the last call got lost: the owner's phone may have rung or not. */
  const isConfirmed = ref(false)
  /** Number for the open message sheet. */
  const smsTo = shallowRef<CallNumber>()
  const { change } = useChange()
  const calls = createVisitLookUp<PlacedCall>(
    listVisits,
    ({ calledPhone, visitResult }, sent) =>
      visitResult === justCalled &&
      owner.value!.phoneNumList.some((number) => number.phoneNum === calledPhone && realNumber(number) === sent.calledPhone),
  )

  const tries = createCallTries(calls.answered)

  /**
   * Tells whether the result "号码错误" for another number still has to be saved. If the user called the given number first, the given
   * number would be saved as wrong.
   */
  const isOtherWrong = ({ ecData }: CallNumber) =>
    summary.visitResult === wrongNumber && called.value !== undefined && called.value.ecData !== ecData

  const call = (number: CallNumber) =>
    change({
      recordKey: tries.aboutOf(number.ecData),
      send: {
        addrId: summary.house?.houseId ?? '',
        calledPhone: realNumber(number) ?? '',
        callerPhone: getChosenCaller(),
        voterId: owner.value!.voterId,
      },
      check: ({ callerPhone, calledPhone }) =>
        (!checkCsCallAllow(new Date()) && '当前时间不允许拨打') ||
        (isOtherWrong(number) && '请先提交上一个号码的拨打结果') ||
        (!callerPhone && '您还未设置外呼号码，请先设置后再拨打') ||
        (!calledPhone && '业主电话信息不正确，无法拨打'),
      call: placeCall,
      findOutcome: calls.find,
      changed() {
        called.value = number
        isConfirmed.value = true
        calls.answered()
      },
      failed(failure) {
        tries.lost(number.ecData)
        if (outcomeOf(failure) !== 'unknown') return
        // Lets the user record the result although the response got lost: many phones lose their data connection while they ring.
        called.value = number
        isConfirmed.value = false
      },
      done: '拨打中，请注意接听',
      doneToast: { icon: 'none' },
    })

  function sendSms(templateId: CalledSmsTemplate['templateId']) {
    const number = smsTo.value!
    const { voterId, communityId } = owner.value!
    return change({
      recordKey: `sms ${number.ecData}`,
      send: { templateId, billId: realNumber(number) ?? '', voterId, opId: getUserInfo()?.opId ?? '', communityId },
      check: ({ opId, billId }) => (!opId && '未获取到您的信息，请先重新登录') || (!billId && '业主电话信息不正确，无法发送'),
      ask() {
        smsTo.value = undefined
        return ask({ title: '提示', content: `是否给${number.phoneNum}发送短信?`, confirmText: '发送' }).then(
          (answer) => answer === 'confirm',
        )
      },
      call: sendOwnerSms,
      findOutcome: 'askUser',
      done: '发送成功',
    })
  }

  return { called, isConfirmed, smsTo, call, sendSms }
}
