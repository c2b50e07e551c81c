import type { StaffMember } from '@/common/api/crm'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { pickSeveral } from '@/components/multiple-picker/pick'
import { keepChosen } from '@/mixins/saving/keepChosen'
import { refsOfStaff } from './people'

/**
 * Lets the user choose among the staff. Returns undefined if the user closes the list without a confirmation. Chosen people who no
 * longer belong to the staff drop out.
 */
export async function pickStaff(staff: StaffMember[], chosen: MemberRef[], { required = false } = {}): Promise<MemberRef[] | undefined> {
  const people = refsOfStaff(staff)
  const phones = await pickSeveral(
    {
      title: '选择员工',
      columns: people,
      labelKey: { label: 'name', value: 'phone', desc: 'phone' },
      showSelectAll: true,
      showSearch: true,
      showSearchInput: true,
      showItemDesc: true,
      showConfirm: true,
      needValid: required,
    },
    chosen.map(({ phone }) => phone),
  )
  const byPhone = new Map(people.map((person) => [person.phone, person]))
  return phones && keepChosen(phones.map((phone) => byPhone.get(phone)!).filter(Boolean), chosen, ({ phone }) => phone)
}
