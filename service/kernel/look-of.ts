import unhomoglyph from 'unhomoglyph'
import { normalForm } from '../../model/normal-form'

/** What eyes take a text for: without accents and room, each letter as the one that it looks like. For comparing. */
export const lookOf = (text: string) =>
  unhomoglyph(normalForm(text, 'NFKD').replace(NOTHING_TO_SEE, '')).toLowerCase()

const NOTHING_TO_SEE = /[\s\u2800]|[\u0300-\u036f]|\p{Default_Ignorable_Code_Point}/gu
