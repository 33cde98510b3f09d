import { spokenTo } from '../../../../model/chat/to-them'
import type { ReadCall } from '../../../kernel/call'
import { peopleNamed } from '../names/people-named'

/** "Shirin will look after my line, tell her": without a word for herself, she would read that somebody else does. */
export function toldOfReader(call: ReadCall, reader: string, what: string) {
  const { name = '', does = '' } = SOMEBODY_DOES.exec(what)?.groups ?? {}
  const [named, told] = [name, reader].map(one => (one ? peopleNamed(call, one) : undefined))
  const [only, ...others] = told?.people ?? []
  const isReader = named?.isSure && named.people.length === 1 && named.people[0]?.id === only?.id
  return isReader && !others.length
    ? spokenTo(`she ${does}`) + what.slice(name.length + 1 + does.length)
    : what
}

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
