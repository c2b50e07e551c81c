import { type SupervisedItem, supervisedItems } from '../../../../backend/records/supervision/items'
import { workspaceSupervisionProjectInfo } from '@/features/inspection/flowKeys'
import AssetForm from '@/pages/workspace/monitor/supervision/add-point/index.vue'
import { answer } from '../../answers'
import { edits } from '../../edits'
import { realPage } from '../../realPage'

/**
 * Code of an asset with a value in every required field. Other assets lack a field that the form requires until its display rules have
 * loaded: an early save would be refused.
 */
const assetCode = 'WLM02'
const page = realPage(AssetForm, { changes: /item\/form\/submit$/, query: { itemCode: 'WLM', assetCode, mode: 'edit' } })
const part = (code: string) => answer(code, ({ entered }: SupervisedItem) => entered?.find(({ formItemCode }) => formItemCode === code))

export default edits({
  ...page,
  setup() {
    workspaceSupervisionProjectInfo.put({ assignCode: 'JL3001' } as never)
    const { form, ...rest } = page.setup()
    return { ...rest, form: form.values }
  },
  records: supervisedItems,
  code: assetCode,
  parts: { name: part('ZC01'), place: part('ZC02') },
  send: ({ save }) => save(),
})
