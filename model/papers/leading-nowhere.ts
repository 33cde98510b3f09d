import { withoutLinks } from '../words'
import type { Paper } from './paper'

/** The same paper without pictures, which could say anything, and without words that lead elsewhere. */
export const leadingNowhere = (paper: Paper): Paper =>
  JSON.parse(JSON.stringify(paper), (key, value) => {
    if (Array.isArray(value)) return value.filter(one => !['picture', 'code'].includes(one?.kind))
    return key === 'text' || key === 'title' ? withoutLinks(value) : value
  })
