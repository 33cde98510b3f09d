import { shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ask } from '../../ui/ask'
import type { WorkingProfile } from './profile-edits'

/** What was decided for later and gives way to another sum, once that is saved: "৳46,200 from 1 Jan 2027". */
export const replacedPay = (
  { amounts, toCome = [] }: Pick<PayProfile, 'amounts' | 'toCome'>,
  next: WorkingProfile['amounts'],
) =>
  usualSum(amounts) === usualSum(next)
    ? ''
    : joinNames(toCome.map(([day, gross]) => `${formatTaka(gross)} from ${shortDate(day)}`))

/** Before a month's pay becomes usual at one press: nobody sees there what was decided. */
export const askToReplace = (decided: string) =>
  ask({
    title: 'Replace pay that was decided for later?',
    body: `${decided} This month's pay takes the place of that, and any letter that promises other pay is withdrawn.`,
    confirm: 'Replace it',
    tone: 'neutral',
  })
