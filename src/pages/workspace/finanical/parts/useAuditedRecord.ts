import { shallowRef } from 'vue'
import type { AuditDecision } from '@/common/api/finance'
import { usePartData } from '@/mixins/loading/usePartData'
import { useRecord } from '@/mixins/loading/useRecord'
import { onReturn } from '@/runtime'
import type { AuditedApplication, AuditKind } from './auditKinds'
import { askedNow, mayBeOld } from './decisions'
import { openAudit } from './openAudit'

interface Answer<Loaded> {
  data?: Loaded | null
}

/** Loads an application with its rows, and lets the auditor decide. Without a code nothing is loaded. */
export function useAuditedRecord<Loaded, Row>(
  kind: AuditKind,
  code: string,
  fetchRecord: () => Promise<Answer<Loaded>>,
  fetchRows: (code: string) => Promise<Answer<Row[]>>,
) {
  let asking = 0
  let asked = 0
  const { record, state, load } = useRecord<Loaded>(
    () => {
      asking = askedNow()
      return code ? fetchRecord() : Promise.resolve({})
    },
    {
      // If a further load fails, the old data disappears: the application may have been decided.
      keepsOld: false,
      take: () => void (asked = asking),
    },
  )

  const rows = shallowRef<Row[]>([])
  const part = usePartData<Row[] | null | undefined>(
    async () => ({ data: code ? (await fetchRows(code)).data : [] }),
    (loaded) => (rows.value = loaded ?? []),
  )

  function reload() {
    void part.load()
    return load()
  }
  // Loads again on return, if the application may have been decided: the response may have arrived while another page covered this
  // one, or it got lost.
  onReturn(() => void (mayBeOld(code, asked) && reload()))

  const audit = (application: Omit<AuditedApplication, 'code'>, decision: AuditDecision) =>
    openAudit(kind, { ...application, code }, decision, asked, reload)
  return { record, state, load, rows, rowsState: part.state, loadRows: part.load, audit }
}
