/*
 * Edits the job's rich description and, with each change, writes a plain text copy beside it, so
 * that the two stay in step.
 */
import { richDocToText } from '../../../../model/rich/rich-doc-text'
import { InfoTip } from '../../../ui/info-tip'
import { LazyRichEditor } from '../../../ui/rich/lazy-rich-editor'
import type { JobTabProps } from '../editor-tabs'

/**
 * Cuts the plain copy only: at 6,500 characters about keeps the first 6,000, aboutDoc keeps them
 * all and the counter turns red.
 */
const MOST = 6000

export function AboutJobEditor({ editor: { saved, job, change } }: JobTabProps) {
  const { length } = richDocToText(job.aboutDoc)
  // The key holds the role too, so picking another one mounts a fresh editor with that job's text.
  return (
    <div data-tour="hd-about">
      <div className="mb-1.5 flex items-center gap-1">
        <span className="font-medium text-compact">About the job</span>
        <InfoTip label="About the description">
          What they'll do, a typical day, and what you offer. Short paragraphs read best on a phone.
        </InfoTip>
      </div>
      <LazyRichEditor
        key={`${saved.id} ${job.roleId}`}
        label="About the job"
        placeholder="What you'll do, a typical day, what we offer. Add a ticked list of what they'll need, a table of benefits or a photo of the team."
        value={job.aboutDoc}
        onChange={aboutDoc => change({ aboutDoc, about: richDocToText(aboutDoc).slice(0, MOST) })}
      />
      <p className={`num mt-1 text-right text-compact ${length > MOST ? 'text-bad' : 'text-muted'}`}>
        {length.toLocaleString('en-IN')} / {MOST.toLocaleString('en-IN')} characters
      </p>
    </div>
  )
}
