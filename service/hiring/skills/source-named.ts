/*
 * Recognises which source of applicants a question names, in English, Bangla or Bangla in Latin
 * letters. The spellings in CALLED feed both the parameter ONE_SOURCE and the patterns behind
 * sourceAsked, so a spelling added there reaches both.
 */
import type { ApplicantSource } from '../../../model/hiring/application'
import { oneOf } from '../../kernel/skill'

const CALLED: Partial<Record<ApplicantSource, string[]>> = {
  facebook: ['facebook', 'fb', 'fesbuk', 'ফেসবুক'],
  linkedin: ['linkedin', 'লিংকডইন'],
  bdjobs: ['bdjobs', 'বিডিজবস'],
  whatsapp: ['whatsapp', 'হোয়াটসঅ্যাপ'],
  referral: ['referral', 'referred'],
}

export const ONE_SOURCE = oneOf('only one of them, if they name it', CALLED)

const SOURCE = `(${Object.values(CALLED).flat().join('|')})`
/** "Any of them from LinkedIn?", "linkedin theke koyjon?": says nothing of what it is about, and so only after applicants */
const FROM_SOURCE = [
  `^(?:(?:and|so|ok)[\\s,]+)*(?:(?:did|do|does|is|are|was|were|have|has|how many|which|who|any|some|ones?|body|anybody|anyone|people|of|them|those|these|all|come|came|applied|apply|found us|that) )*(?:from|through|via|on|by) ${SOURCE}`,
  `^(?:(?:ar|আর|[eo]der|tader|এদের|ওদের|তাদের|mod?dh?[ey]|মধ্যে|keu|কেউ|ke|কে|kara|কারা|ki|কি|(?:koy|koto) ?jon|(?:কয়|কত) ?জন) )*${SOURCE} (?:theke|diye|থেকে|দিয়ে)(?: (?:keu|কেউ|ke|কে|kara|কারা|ki|কি|(?:koy|koto) ?jon|(?:কয়|কত) ?জন|apply|abedon|আবেদন|[ae]s[\\p{L}]+|[ae]ch?h?e|ais[\\p{L}]+|kor[\\p{L}]+|(?:এস|আস|কর|আছ)[\\p{L}\\p{M}]+))*`,
].map(form => new RegExp(`${form}[^\\p{L}\\p{N}]*$`.normalize('NFKC'), 'iu'))

/**
 * Returns the word as it was typed, not the key in CALLED: “from fb?” gives “fb”. A text that fits
 * neither form gives undefined.
 */
export const sourceAsked = (text: string) => FROM_SOURCE.map(form => form.exec(text)?.[1]).find(Boolean)
