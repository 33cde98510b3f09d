import { z } from 'zod'
import { checkLetterDoc, type LetterDoc } from '../../model/letters/letter-doc'

export const LONGEST_SUBJECT = 160

/** A letter's wording, as the editor writes it. */
export const LETTER_DOC = z.custom<LetterDoc>().superRefine((doc, issues) => {
  const fault = checkLetterDoc(doc)
  if (fault) issues.addIssue(fault)
})
