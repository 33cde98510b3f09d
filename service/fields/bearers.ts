import type { FieldEntity } from '../../model/fields/custom-field'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { isOpenTo } from '../kernel/rights'

/** The kinds of record that carry fields in this company. */
export function offeredEntities(call: ReadCall) {
  const { modules } = companyDetails(call)
  return [...call.modules.fieldBearers]
    .filter(([, { companyModule }]) => !companyModule || modules.includes(companyModule))
    .map(([entity]) => entity as FieldEntity)
}

export function bearerOf(call: ReadCall, entity: FieldEntity) {
  const bearer = call.modules.fieldBearers.get(entity)
  if (!bearer || !offeredEntities(call).includes(entity))
    return refuse("Your company doesn't use this part of VexoKX.", 'notfound')
  return bearer
}

/** What the caller may do with the fields of records of one kind, as far as the level of their area lets them. */
export function fieldRights(call: ReadCall, entity: FieldEntity) {
  const { area, rights } = bearerOf(call, entity)
  if (!isOpenTo(call.me, area, 'read')) return () => 'none'
  const rightsTo = rights(call)
  const mayChange = isOpenTo(call.me, area, 'change')
  return (record: string) => {
    const own = rightsTo(record)
    return own === 'change' && !mayChange ? 'see' : own
  }
}
