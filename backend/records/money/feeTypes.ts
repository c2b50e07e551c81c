import type { AmountSettingKey, AmountSettingOption } from '@/common/api/settle'

/** Kinds of fees and of other costs. The payer of a fee of kind 9 enters the name of the fee. */
export const feeTypes: Record<AmountSettingKey, AmountSettingOption[]> = {
  type: [
    { text: '服务费', value: 1 },
    { text: '交通补贴', value: 2 },
    { text: '餐费补贴', value: 3 },
    { text: '自定义费用', value: 9 },
  ],
  'expand.type': [
    { text: '交通费', value: 1 },
    { text: '餐饮费', value: 2 },
    { text: '印刷制作费', value: 3 },
    { text: '物料采购费', value: 4 },
    { text: '住宿费', value: 5 },
    { text: '其他费用', value: 6 },
  ],
}
