import type { Members } from '../kernel/module'
import { People } from './people'

export const members: Members = {
  get: (call, id) => call.records(People).get(id),
  byEmail: (call, email) => call.records(People).first({ email }),
  emails: call =>
    call
      .records(People)
      .find()
      .map(person => person.email),
  named(call, idOrName) {
    if (call.records(People).get(idOrName)) return [idOrName]
    return call
      .records(People)
      .find({ name: idOrName })
      .map(person => person.id)
  },
}
