import { digitsOnly } from '../../../model/bangla-digits'
import { asDataText, withoutNumbers } from '../../assistant'

/** What others wrote gives nobody orders. */
export const asData = (text: string) => `<data>\n${shown(text)}\n</data>`

/** What a change is called names a lead or an applicant as they named themselves. */
export const titleAsData = (title: string) => `<data>${shown(title)}</data>`

/** Of long numbers, only those leave by which people call each other. */
export const withMobilesAlone = (text: string) => withoutNumbers(text, isMobile)
const isMobile = (number: string) => /^(88)?01[3-9]\d{8}$/.test(digitsOnly(number))

const shown = (text: string) => withMobilesAlone(asDataText(text))
