import { useState } from 'react'
import { isoDate } from '../../../model/dates'
import type { LetterAudience, LetterLibrary, LetterTemplate } from '../../../model/letters/letter'
import { askDefault } from '../../../model/letters/letter-texts'
import { nowBd } from '../../core/bd-clock'
import type { LetterPreset } from './letter-preset'

/** What somebody decides while they write a letter. */
export function useDraft(library: LetterLibrary, audience: LetterAudience, preset: LetterPreset) {
  const [people, choosePeople] = useState(() => {
    const known = new Set(audience.people.map(({ id }) => id))
    return (preset.personIds ?? []).filter(id => known.has(id))
  })
  const [choices, setChoices] = useState(() => {
    const template = library.templates.find(({ key }) => key === preset.template)
    if (!template) return undefined
    const subject = library.canEdit ? preset.subject : undefined
    const { fills = {}, signerId = '', note = '' } = preset
    return withLastDay({
      ...choicesFor(template, preset.answers),
      ...{ fills, signerId, note },
      ...(subject && { subject }),
    })
  })
  /** That of whoever it is for alone, unless somebody typed another. */
  function withLastDay(choices: Choices, to = people): Choices {
    const dayOf = ([id, ...others]: string[]) =>
      (!others.length && audience.people.find(one => one.id === id)?.lastDay) || ''
    const { lastDay } = choices.answers
    return lastDay === '' || lastDay === dayOf(people)
      ? { ...choices, answers: { ...choices.answers, lastDay: dayOf(to) } }
      : choices
  }
  const set = (changes: Partial<Choices>) => setChoices(was => was && { ...was, ...changes })
  return {
    people,
    setPeople(to: string[]) {
      choosePeople(to)
      setChoices(was => was && withLastDay(was, to))
    },
    /** none until a template is picked */
    choices,
    set,
    pick: (template: LetterTemplate) =>
      setChoices(was => withLastDay(choicesFor(template, was?.answers ?? preset.answers))),
  }
}

export type Choices = ReturnType<typeof choicesFor>

const choicesFor = (template: LetterTemplate, given: Record<string, string> = {}) => ({
  template,
  body: template.body,
  subject: template.subject,
  answers: Object.fromEntries(
    template.asks.map(ask => [ask.key, given[ask.key] ?? askDefault(ask, isoDate(nowBd()))]),
  ) as Record<string, string>,
  /** typed for what isn't known of somebody, or of the company */
  fills: {} as Record<string, string>,
  /** a signatory, "me", or empty for whoever usually signs */
  signerId: '',
  seal: template.opts.seal,
  needsAck: template.opts.ack,
  notify: true,
  /** whoever has something to sign on it is asked to do so in the app */
  toSign: Boolean(template.opts.sign),
  note: '',
})
