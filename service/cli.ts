import { say } from './kernel/log'
import { closeOffice, openOffice } from './kernel/office'
import { OuterCall } from './kernel/outer-call'
import { makePrivateKey } from './kernel/private-keys'
import { readSettings } from './kernel/settings'
import { modules } from './modules'
import { canEnter, membershipsOf } from './shell'

const commands: Record<string, (...args: string[]) => void> = { link }

const [name = '', ...args] = process.argv.slice(2)
const command = commands[name]
if (command) command(...args)
else {
  say(`Commands: ${Object.keys(commands).join(', ')}`)
  process.exitCode = 1
}

/** Prints a link that signs somebody in, once, within a day. */
function link(email = '') {
  const office = openOffice(readSettings(), modules)
  const call = new OuterCall(office, new Date(), { ip: '', device: '' }, '')
  const [membership] = membershipsOf(call, email.toLowerCase()).filter(canEnter)
  if (membership) {
    const key = call.enter(membership.number, inside =>
      makePrivateKey(inside, 'sign-in', membership.member.id, { hours: 24 }),
    )
    say(`${office.settings.origin}/?k=${key}`)
  } else {
    say(`Nobody who may sign in has the address “${email}”.`)
    process.exitCode = 1
  }
  closeOffice(office)
}
