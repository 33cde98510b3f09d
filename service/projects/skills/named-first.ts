import { givenName } from '../../../model/names'
import { Unclear, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** "Add task Nadia send the sample" gives it to her as likely as it names her: they are asked, and her name is then no part of it. */
export async function withNameFirst(
  work: Work,
  title: string,
  who: { id: string; name: string } | undefined,
) {
  const [first = '', ...rest] = title.split(' ')
  const isCalledSo = ({ name }: { name: string }) => givenName(name).toLowerCase() === first.toLowerCase()
  if (rest.length < FEW) return title
  if (who) return isCalledSo(who) && who.id !== work.me.id ? rest.join(' ') : title
  const people = (await whereOpen(work.ask('people.dir')))?.filter(one => isCalledSo(one) && !one.you) ?? []
  if (!people.length) return title
  throw new Unclear('who', {
    question: 'Who does it?',
    options: [...people, work.me].slice(0, MOST_OFFERED).map(({ name }) => ({ label: name })),
  })
}

const [FEW, MOST_OFFERED] = [2, 8]
