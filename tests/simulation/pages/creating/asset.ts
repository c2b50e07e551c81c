/*
 * Enters supervised items through the asset form. The text goes into the form as the value `ZC01`
 * and is read back as the title of the record.
 */
import { supervisedItems } from '../../../../backend/records/supervision/items'
import { workspaceSupervisionProjectInfo } from '@/features/inspection/flowKeys'
import AssetForm from '@/pages/workspace/monitor/supervision/add-point/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const page = realPage(AssetForm, { changes: /item\/form\/submit$/, query: { itemCode: 'WLM', formCode: 'ZCBWLM' } })

export default creates({
  ...page,
  setup() {
    // Has to be in place before `page.setup()` runs, for the page's own setup to find the project.
    workspaceSupervisionProjectInfo.put({ assignCode: 'JL3001' } as never)
    return page.setup()
  },
  records: supervisedItems,
  textOf: ({ title }) => title,
  // Adds a value under `ZC02`, which the form code here doesn't set; the title stays as it is.
  shared: ({ entered }) => entered.push({ formItemCode: 'ZC02', fieldValue: '东侧' }),
  fill: ({ linked }) => (linked.value = { code: 'JLB01', title: '' }),
  type: ({ form }, text) => (form.values.ZC01 = text),
  send: ({ save }) => save(),
})
