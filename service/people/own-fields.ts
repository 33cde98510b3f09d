import { mayChange } from '../../model/people/profile-fields'
import type { FieldBearer } from '../kernel/module'
import { actsAs } from '../kernel/rights'
import { everyone } from './everyone'
import { scopes } from './scope'

/** A company's own fields on people: colleagues don't see them; whoever fills in a profile fills them in too. */
export const personFields: FieldBearer = {
  area: 'people',
  rights(call) {
    if (!actsAs(call.me, 'member', 'people')) return () => 'none'
    const { byId } = everyone(call)
    const scopeOf = scopes(call)
    return id => {
      if (!byId.has(id)) return undefined
      const scope = scopeOf(id)
      if (mayChange({ who: 'self' }, scope, false)) return 'change'
      return scope === 'manager' ? 'see' : 'none'
    }
  },
}
