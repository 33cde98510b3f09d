import { ACCESS_AREAS, AREA_LABELS, outranks, type Role, reaches } from '../../../model/access'
import type { AccessSection } from '../../../model/people/access-page'
import { type Right, rightOf } from '../../../model/right'
import type { ReadCall } from '../../kernel/call'
import { linkOf } from '../../kernel/method'

/** Every section of the product with what people can do there, as the modules' methods tell. */
export function accessSections({ modules }: ReadCall): AccessSection[] {
  const actions = [...modules.methods].flatMap(([fn, method]) => {
    if (method.kind === 'outer' || linkOf(method)) return []
    const { title, kind, may } = method
    const { area, role = 'guest', level = 'off' } = rightOf(may as Role | Right)
    // what owners alone may do can't be switched off for anybody
    if (role === 'owner' || level === 'owner') return []
    const forLeaders = outranks(role, 'manager') || reaches(level, 'lead')
    return [{ area, forLeaders, action: { fn, title, kind } }]
  })
  return ACCESS_AREAS.map(key => {
    const here = actions.filter(({ area }) => area === key)
    return {
      key,
      label: AREA_LABELS[key],
      raisable: here.some(({ forLeaders }) => forLeaders),
      actions: here.map(({ action }) => action),
    }
  }).filter(({ actions }) => actions.length)
}
