import { outranks } from '../../model/access'
import type { BootPart } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { People } from './people'

/** Who is signed in, and whom the search offers to those who lead others. */
export function boot(call: ReadCall): BootPart {
  const { id, email, name, title, role, access } = call.records(People).need(call.me.id)
  const rules = { blocked: role === 'owner' ? [] : access.deny, areas: access.areas }
  return {
    me: { id, email, name, title, role, tz: '', clock: '', rules },
    team: outranks(role, 'manager') ? call.records(People).find({}, { by: 'name' }).map(searched) : [],
  }
}

const searched = ({
  id,
  name,
  title,
  email,
}: {
  id: string
  name: string
  title: string
  email: string
}) => ({
  pid: id,
  name,
  title,
  email,
})
