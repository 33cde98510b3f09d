import { FILTER_OPS, type FilterCond, type FilterOp } from '../../../model/projects/view'
import { isFilterField } from './filter-fields'

/** Conditions as an address holds them: `status:is:%40doing,%40todo;labels:any:L1` */
export const encodeConds = (conds: FilterCond[]) =>
  conds.map(({ f, op, v }) => `${f}:${op}:${v.map(encodeURIComponent).join(',')}`).join(';')

/** Leaves out what it doesn't know: people change addresses by hand. */
export const decodeConds = (text: string): FilterCond[] =>
  text.split(';').flatMap(part => {
    const [f, op, values = ''] = part.split(':')
    return isFilterField(f) && isFilterOp(op)
      ? [{ f, op, v: values.split(',').map(decoded).filter(Boolean) }]
      : []
  })

export const isFilterOp = (text: unknown): text is FilterOp => FILTER_OPS.includes(text as FilterOp)

function decoded(value: string) {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
