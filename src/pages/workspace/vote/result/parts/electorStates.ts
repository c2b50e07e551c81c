/** Whether an elector has voted. The filter sends the number as text. */
export const electorStates = [
  { value: '1', text: '未参会', color: '#6d7278' },
  { value: '2', text: '已参会未表决', color: '#ff7c10' },
  { value: '3', text: '已投票', color: '#52c41a' },
  { value: '4', text: '待唱票', color: '#52c41a' },
]

export const colorOfState = (status: number) => (electorStates.find(({ value }) => value === String(status)) ?? electorStates[0]).color
