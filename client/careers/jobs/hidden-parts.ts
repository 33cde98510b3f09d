import type { PublicJob } from '../../../model/careers/public-job'

/** What a link leaves out: without the job's details, the page is only about starting to apply. */
export function hiddenParts({ hide }: PublicJob, start: string) {
  const hidden = hide ?? (start === 'form' ? ['details', 'how'] : [])
  return { isStart: hidden.includes('details'), isShort: hidden.includes('how') }
}
