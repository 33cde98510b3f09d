import { joinNames } from '../../../model/names'
import type { MethodName } from '../../../model/rpc'
import { plural } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Whoever may do something, so that people know whom to turn to: “you, Kamal Hossain or Tahmina Begum” */
export const ableNamed = async (work: Work, method: MethodName) =>
  joinNames(await namesOfAble(work, method), 'or')

/** The names of all who may call any of these. */
export async function namesOfAble(work: Work, ...methods: MethodName[]) {
  const able = methods.flatMap(method => work.whoMay(method))
  const listed = await whereOpen(work.ask('people.dir'))
  // guests don't see who works here
  if (!listed) return ['an owner']
  const people = listed.filter(({ id }) => able.includes(id))
  const more = people.length - MOST_NAMED
  const names = people
    .slice(0, MOST_NAMED)
    .map(({ id, name }) => (id === work.me.id ? 'you' : work.person(id, name)))
  return [...names, ...(more > 0 ? [plural(more, 'other')] : [])]
}

const MOST_NAMED = 6
