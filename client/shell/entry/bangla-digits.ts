import { latinDigits } from '../../../model/bangla-digits'
import { writeField } from '../../core/write-field'

const FOR_NUMBERS = '[type=tel], [inputmode=numeric], [inputmode=decimal], [inputmode=tel]'

/** Digits typed or pasted in Bangla reach every field for numbers as the ones it reads. */
export function readBanglaDigits() {
  const rewrite = ({ target }: Event) => {
    if (!(target instanceof HTMLInputElement) || !target.matches(FOR_NUMBERS)) return
    const text = latinDigits(target.value)
    if (text === target.value) return
    const { selectionStart, selectionEnd } = target
    writeField(target, text)
    target.setSelectionRange(selectionStart, selectionEnd)
  }
  // before the screen reads what was typed
  addEventListener('input', rewrite, { capture: true })
}
