import { normalForm } from '../normal-form'
import { normText } from '../words'

/** Whether one of these names, in English or Bangla, has what somebody typed: ড় alone can be written in two ways. */
export const hasTyped = (typed: string, ...names: string[]) =>
  spelled(names.join(' ')).includes(spelled(typed))

const spelled = (text: string) => normText(normalForm(text))
