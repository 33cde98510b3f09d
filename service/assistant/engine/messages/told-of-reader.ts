import { spokenTo } from '../../../../model/chat/to-them'
import type { ReadCall } from '../../../kernel/call'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'

/** "Shirin will look after my line, tell her": without a word for herself, she would read that somebody else does. */
export function toldOfReader(call: ReadCall, reader: string, what: string) {
  const { name = '', does = '' } = SOMEBODY_DOES.exec(what)?.groups ?? {}
  const [named, told] = [name, reader].map(one => (one ? peopleNamed(call, one) : undefined))
  const [only, ...others] = told?.people ?? []
  const isReader = named?.isSure && named.people.length === 1 && named.people[0]?.id === only?.id
  const spoken =
    isReader && !others.length ? spokenTo(`she ${does}`) + what.slice(name.length + 1 + does.length) : what
  const isOnlyReader = (called: string) => {
    const { people, isSure } = peopleNamed(call, called)
    return isSure && people.length === 1 && people[0]?.id === only?.id
  }
  return only && !others.length
    ? spoken
        // "I need Shirin's certificate from her"
        .replace(THEIRS, (all, called: string, thing: string) =>
          isOnlyReader(called) ? `your${thing.replace(/ from (?:him|her|them)(?!\p{L})/iu, '')}` : all,
        )
        .replace(GOT_FROM, (all, from: string, called: string) =>
          isOnlyReader(called) ? `${from} you` : all,
        )
        .replace(GOT_FROM_IN_BANGLA, (all, called: string, near: string) =>
          isOnlyReader(called) ? `${/^[a-z]/i.test(near) ? 'apnar' : 'আপনার'} ${near}` : all,
        )
    : spoken
}

const THEIRS = /(?<=^|(?:need|want|get|have|see|is|are|about) )(\p{L}+)['’]s((?: [^,;.]*)?)/giu

/** "I need the fabric price from Priya, ask her" */
const GOT_FROM = /(?<!\p{L})(from) (\p{L}+)(?: (?:bh?ai|apa|apu|sir|madam))?(?![\p{L}'’])/giu
/** "Priya r kach theke kaporer dam lagbe, oke bolo" */
const GOT_FROM_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])([\\p{L}\\p{M}]+?)(?: (?:apa|bh?ai|apu|আপা|ভাই|আপু))? ?(?:er|r|ের|এর|র) (kachh?(?:e|(?: ?theke)?)|কাছ(?:ে| ?থেকে)?)(?![\\p{L}\\p{M}])',
)

/** Of "Hasina leaves are approved", it is the leave. */
const SOMEBODY_DOES = new RegExp(
  [
    '^(?<name>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,2}?) (?<does>(?:(?:always|never|still|also|already|now|just|really|only) )?(?:',
    "(?:will|would|can|could|should|must|may|might|is|was|has|had|does|did)(?:n['’]?t)?|won['’]?t|can['’]?t|cannot",
    '|covers|looks|starts|comes|goes|works|joins|stays|gets|takes|leads|moves|needs|wants|wanted|asked|owes|forgot|got|won|left|missed|passed|failed',
    '))(?![\\p{L}\\p{M}])',
  ].join(''),
  'iu',
)
