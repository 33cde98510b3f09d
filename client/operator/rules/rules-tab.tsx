/*
 * Lays out the rules tab from one overview. The email limit goes in as a child of the sign-up
 * rules form, which decides where it stands.
 */
import type { OpsOverview } from '../../../model/operator/methods'
import { useStep } from '../../ui/form/use-saving'
import { BannerForm } from './banner-form'
import { EmailLimitForm } from './email-limit-form'
import { SignupRulesForm } from './signup-rules-form'

interface RulesTabProps {
  overview: OpsOverview
  reload(): Promise<unknown>
}

/** Who may found a company, how many mails leave, and what everybody reads. */
export function RulesTab({ overview, reload }: RulesTabProps) {
  // The email form runs a step of its own, so saving it leaves the other two forms' busy state
  // alone.
  const saving = useStep()
  return (
    <>
      <SignupRulesForm {...{ overview, reload, saving }}>
        <EmailLimitForm mail={overview.mail} reload={reload} />
      </SignupRulesForm>
      <BannerForm announcement={overview.announcement} {...{ reload, saving }} />
    </>
  )
}
