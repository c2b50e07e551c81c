/*
 * Keeps the terminals and the devices that receive push messages. Recording a terminal returns the
 * entry that terminalOf finds or adds a new one, while the calls that read or modify a terminal
 * fail if there is none.
 */
import { organisations } from '../../records/account/organisations'
import { pushDevices, terminals, type Terminal } from '../../records/account/terminals'
import { remove } from '../../collection'
import { fail, service, type Fields } from '../../service'

/**
 * A given code may be either the code or the device ID of a terminal. Blank values are skipped, or
 * an empty deviceId would match terminals stored without one.
 */
const terminalOf = ({ code, deviceId }: Fields): Terminal | undefined =>
  terminals.find((terminal) => (code && [terminal.code, terminal.deviceId].includes(code)) || (deviceId && terminal.deviceId === deviceId))

export default service({
  'POST /sec/device/terminal/record': ({ body, user }) => {
    const device = JSON.parse(body.systemInfo || '{}')
    const found = terminalOf(device)
    if (found) return found
    const { orgId, orgName } = organisations.find((organisation) => organisation.orgId === user.orgId)!
    // With four terminals in the list the new code is T100005. Removing terminals would let a
    // number come up twice.
    const code = device.code || `T${100001 + terminals.length}`
    const terminal = { code, serialNum: '', dutyName: user.name, orgId, orgName, deviceId: device.deviceId ?? '' }
    terminals.push(terminal)
    return terminal
  },

  'POST /sec/device/terminal/modify': ({ body }) => {
    const terminal = terminalOf(body) ?? fail('终端不存在')
    terminal.serialNum = body.serialNum
  },

  'POST /sec/device/terminal/info/get': ({ body }) => terminalOf(body) ?? fail('终端不存在'),

  'POST /advice/device/unipush/register': ({ body, user }) => {
    // Drops the earlier entry first, so that a client belongs to the user who registered it last.
    remove(pushDevices, ({ pushClientId }) => pushClientId === body.pushClientId)
    pushDevices.push({ opId: user.opId, pushClientId: body.pushClientId, uniDeviceId: body.uniDeviceId })
  },
})
