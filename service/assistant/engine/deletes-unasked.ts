import type { Turn, Use } from './engine'
import { writtenSo } from './reading/written-so'

/**
 * "My costing task: add that the yarn went up" has most words of “delete the task …”: what is gone for good is only deleted where
 * they said so, in this message or the one before.
 */
export function deletesUnasked({ messages, skills }: Turn, use: Use) {
  const said = messages.flatMap(({ who, text }) => (who === 'person' ? text : [])).slice(-2)
  return (
    skills.some(({ name, deletes }) => deletes && name === use.skill) &&
    !said.some(text => SAYS_DELETE.test(text))
  )
}

const SAYS_DELETE = writtenSo(
  "delet|remov|eras|cancel|drop|scrap|get rid|throw|trash|withdraw|(?:take|strike|cross|pull|call) .*(?:off|out|from|down|back)|(?:don['’]?t|not|no longer) need",
  '|muc?h|fel(?:o|e|a)|phel|batil|baa?d|sh?ora|ferot|tule n|lagbe na|dorkar n|মুছ|মোছ|ফেল|ডিলিট|রিমুভ|ক্যান্সেল|বাতিল|বাদ|সর(?:া|িয়ে)|ফেরত|ফিরিয়ে|তুলে ন|লাগবে না|দরকার ন',
)
