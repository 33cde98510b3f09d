import { latinDigits } from '../../../model/bangla-digits'

/** With its thousands apart, as people write them: 1,50,000 or 2 730. A full stop after "Tk" begins no fraction. */
const NUMBER = /(?<!\d)-?\d+(?:[ ,]\d{2,3})*(?!\d)(?:\.\d+)?|(?<![\p{L}\d])\.\d+/gu

/** The number that somebody wrote: "Tk. ২,৭৩০/-" is 2730. Of none or several there is nothing to tell. */
export function numberIn(text: string) {
  const [found, ...more] = latinDigits(text).match(NUMBER) ?? []
  return found && !more.length ? Number(found.replaceAll(/[ ,]/g, '')) : undefined
}
