/*
 * Shares the recordings of an order's calls among supervisors, who check them. A recording is
 * unassigned as long as it has no `check`; the check holds both the supervisor and the state of
 * the work. Counting and assigning select through the same `found`, whose order decides which
 * recordings are handed out first.
 */
import type { CallAllocation } from '@/common/api/callAllocation'
import type { OverseeSearchForm, OverseeUser } from '@/common/api/callOversight'
import { checks, recordingsFor, supervisors, type Recording } from '../../records/calls/recordings'
import { fits, isAmong, isMeant, shareOut } from '../../records/calls/sharing'
import { allPhones } from '../../records/communities/households'
import { orderByCode } from '../../records/market/orders'
import { service, type Call } from '../../service'

/**
 * A recording without a check counts as status 0. An `overseeStatus` of null falls back to the
 * recording's own status and so matches any. `check!` relies on the `allocationFlag` condition
 * before it. Dates are compared as text, which works as long as both sides have the same format
 * with the year first.
 */
const matches = ({ household, result, remark, visitDate, check }: Recording, asked: OverseeSearchForm) =>
  isMeant(household, allPhones(household), asked) &&
  isAmong(asked.visitResultList, result) &&
  remark.includes(asked.remarks.trim()) &&
  fits(asked.allocationFlag, Boolean(check)) &&
  (asked.allocationFlag !== 1 || isAmong(asked.userCodeList, check!.userCode)) &&
  (!asked.startDate || visitDate >= asked.startDate) &&
  (!asked.endDate || visitDate <= asked.endDate) &&
  (asked.overseeStatus ?? check?.status ?? 0) === (check?.status ?? 0)

/** Returns the matching recordings, the unassigned ones first. */
const found = (asked: OverseeSearchForm) =>
  recordingsFor(orderByCode(asked.assignCode))
    .filter((recording) => matches(recording, asked))
    .sort((one, other) => Number(Boolean(one.check)) - Number(Boolean(other.check)))

export default service({
  'GET /cs/assign/oversee/user/get': ({ query }): OverseeUser[] => {
    // The empty list makes `flatMap` drop recordings without a check.
    const held = recordingsFor(orderByCode(query.assignCode)).flatMap(({ check }) => check ?? [])
    return supervisors.map((supervisor) => {
      const own = held.filter(({ userCode }) => userCode === supervisor.userCode)
      return { ...supervisor, noOverseeCount: own.filter(({ status }) => !status).length, totalCount: own.length }
    })
  },

  'POST /cs/assign/oversee/allocation/count': ({ body }: Call<OverseeSearchForm>) => found(body).length,

  // Recordings that are already assigned get a new supervisor.
  'POST /cs/assign/oversee/allocation': ({ body }: Call<CallAllocation<OverseeSearchForm>>) =>
    shareOut(found(body), body.callerAllocationDetailList, ({ code, check }, userCode) => {
      // Only the supervisor changes, so the status of a check survives the move. A new check
      // starts at 0, which counts as not yet done.
      if (check) check.userCode = userCode
      else checks.push({ code, userCode, status: 0 })
    }),
})
