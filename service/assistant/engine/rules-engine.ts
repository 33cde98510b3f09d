import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Engine } from './engine'

/** Answers without a model: finds the skill that is asked for, and passes on what it found. */
export const rulesEngine = (_call: ReadCall): Engine => ({
  model: 'rules',
  async *complete({ messages, skills }) {
    const last = messages.at(-1)
    if (last?.who === 'skill') yield { text: last.text }
    if (last?.who !== 'person') return
    const asked = normText(last.text)
    const skill = skills.find(one => one.asked.some(phrase => normText(phrase) === asked))
    if (skill) yield { use: { id: skill.name, skill: skill.name, values: {} } }
    else yield { text: "I don't know how to answer that." }
  },
})
