/*
 * Shows the application form in a phone frame that stays in view beside the editor.
 */
import type { Job } from '../../../../model/hiring/job'
import { ApplicantScreen } from './applicant-screen'
import { DeviceFrame } from './device-frame'
import { applicantScreens } from './screens'

export function FormPreview({ job }: { job: Job }) {
  // Rebuilt from the job on each render, so edits show at once. No onNext is passed below, which
  // keeps this preview on the form.
  const screens = applicantScreens(job)
  return (
    <aside className="sticky top-0 w-[380px] shrink-0">
      <p className="mb-3 font-medium text-compact text-muted">What applicants see</p>
      <DeviceFrame device="phone">
        <ApplicantScreen job={job} screens={screens} at={screens.findIndex(({ id }) => id === 'form')} />
      </DeviceFrame>
    </aside>
  )
}
