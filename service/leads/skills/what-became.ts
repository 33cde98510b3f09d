/*
 * Turns a short follow-up about leads into the next skill to run, with values carried over from
 * the answer before. Three patterns, built by asked from English and Bangla wording, must each fit
 * the whole text and are tried in the order lost, won, left. A text that fits none gives
 * undefined, so a caller can try something else.
 */
import type { Next } from '../../kernel/skill'

const HOW_MANY = '^(?:(?:and|so|but|ar|আর) )?(?:how many|which(?: ones)?)(?: of (?:them|those|these))?'
const OF_THEM =
  '^(?:(?:and|ar|আর) )?(?:(?:er|egular|ogular|tader|এর|এগুলোর|ওগুলোর|তাদের) (?:moddh?e|মধ্যে) )?(?:ar |আর )?'
const HOW_MANY_IN_BANGLA = '(?:koy|koi|koto|কয়|কত) ?(?:ta|ti|gul[ao]|jon|টা|টি|গুলো|গুলা|জন)'
const END = '[^\\p{L}\\p{N}]*$'
const asked = (english: string, bangla: string) =>
  new RegExp(
    // "হারালাম কয়টা" as well as "কয়টা হারালাম"
    `(?:${HOW_MANY} (?:${english})|${OF_THEM}(?:${HOW_MANY_IN_BANGLA} (?:${bangla})|(?:${bangla}) ${HOW_MANY_IN_BANGLA}))${END}`.normalize(
      'NFKC',
    ),
    'iu',
  )

const LOST = asked(
  '(?:did|have|has) (?:we|i) los[et]|(?:were|was|are|got|went) lost',
  '(?:lost|লস্ট|har[ail]|হার[ািল])[\\p{L}\\p{M}]*(?: (?:hoi|hoy|hoe|gel|ges|হয়ে|হলো|গে)[\\p{L}\\p{M}]*)?',
)
const WON = asked('(?:did|have|has) (?:we|i) w[io]n|(?:were|was|are) won', '(?:jit|জিত)[\\p{L}\\p{M}]*')
const LEFT = asked(
  '(?:are |is |do we have |do i have )?(?:still )?(?:left|open|remaining)(?: now)?',
  '(?:(?:ekhono?|এখনো?|এখনও) )?(?:baki|khola|open|বাকি|খোলা|ওপেন)(?: (?:ache|ase|আছে))?',
)

/** Right after an answer about leads: by itself, "how many did we lose?" would be about people who left. */
export function whatBecame(text: string, { when, who }: Record<string, unknown>): Next | undefined {
  if (LOST.test(text)) return { skill: 'leads_lost', values: { when } }
  if (WON.test(text)) return { skill: 'leads_figures', values: { when } }
  if (!LEFT.test(text)) return undefined
  // Leads still open go to leads_which when the earlier answer had days, otherwise to leads_open.
  // The seller is kept here alone: lost and won carry only the days.
  return when ? { skill: 'leads_which', values: { when, who } } : { skill: 'leads_open', values: { who } }
}
