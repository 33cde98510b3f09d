/*
 * Finds the contracts of people who are joining that fit the words asked for, and says for each
 * whether it is signed.
 */
import { normText } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Those who join accept their contract with their own link: it never lies among the papers to sign. */
export async function contractsOfJoiners(work: Work, words: string[]) {
  // Where the list isn't open to the asker, it counts as empty.
  const joining = (await whereOpen(work.ask('people.joining'))) ?? []
  return joining.flatMap(({ id, name, calledOff, checks }) => {
    const { contract } = checks ?? {}
    // General words fit any contract, others must occur in its name: "job tailor" needs only
    // "tailor" there. No words at all fit every contract.
    const isMeant =
      contract && words.every(word => ANY_CONTRACT.has(word) || normText(contract.name).includes(word))
    if (!isMeant || calledOff) return []
    const isSigned = contract.status === 'accepted'
    const stands = isSigned ? 'signed' : '**not signed yet**'
    return { id, isSigned, text: `${work.person(id, name)}, who is joining: ${contract.name}, ${stands}` }
  })
}

const ANY_CONTRACT = new Set([
  'contract',
  'agreement',
  'employment',
  'job',
  'work',
  'offer',
  'new',
  'joiner',
  'hire',
])
