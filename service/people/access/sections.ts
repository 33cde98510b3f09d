import { ACCESS_AREAS, AREA_LABELS, outranks } from '../../../model/access'
import type { AccessSection } from '../../../model/people/access-page'
import type { ReadCall } from '../../kernel/call'

/** Every section of the product with what people can do there, as the modules' methods tell. */
export function accessSections({ modules }: ReadCall): AccessSection[] {
  const actions = [...modules.methods].flatMap(([fn, method]) => {
    // what owners alone may do, or the holder of a link, can't be switched off for anybody
    if (method.kind === 'outer' || typeof method.may !== 'string' || method.may === 'owner') return []
    const { area, title, kind, may } = method
    return [{ area, forLeaders: outranks(may, 'manager'), action: { fn, title, kind } }]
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
