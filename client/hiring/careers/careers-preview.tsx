/*
 * Draws a likeness of the public careers page from the props alone, for use beside the settings
 * form. The only state is which device is picked; that changes the frame and not the content.
 * Since the settings page passes the site with its unsaved edits, text and colour follow the
 * typing before anything is saved.
 */
import { Globe } from 'lucide-react'
import { useState } from 'react'
import { workTypeLabel } from '../../../model/hiring/job'
import type { JobListRow } from '../../../model/hiring/job-methods'
import type { CareersSite } from '../../../model/hiring/link-methods'
import { plural } from '../../../model/words'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'

interface CareersPreviewProps {
  /**
   * Its accent colours the globe and each Apply label; with an empty intro a faint sentence stands
   * in, so the place stays visible.
   */
  site: CareersSite
  /**
   * Listed as they come, with no check whether they are open: the caller has to filter, as
   * useCareers does with openJobs. An empty list shows a box that says so.
   */
  jobs: Pick<JobListRow, 'id' | 'title' | 'location' | 'workType'>[]
}

/**
 * Apply is a plain span, so nothing here can start an application. The inner section scrolls past
 * 620 px and can take focus, so that the keyboard can scroll it too.
 */
export function CareersPreview({ site, jobs }: CareersPreviewProps) {
  const [device, setDevice] = useState('phone')
  // The phone frame stops at 360 px and the other takes the full width. Styles that go by the
  // window's width won't react to this choice.
  const isPhone = device === 'phone'
  return (
    <section data-tour="hcp-preview" className="min-w-0">
      <div className="mb-3 flex items-center justify-between">
        <h2 className="font-semibold text-base">Preview</h2>
        <Tabs
          role="radiogroup"
          label="Device"
          size="sm"
          value={device}
          onChange={setDevice}
          tabs={[
            { id: 'phone', label: 'Phone' },
            { id: 'desktop', label: 'Computer' },
          ]}
        />
      </div>
      <div
        className={mergeClasses(
          'overflow-clip border-[#17171c] bg-background dark:border-[#3a3a44]',
          isPhone
            ? 'mx-auto w-full max-w-[360px] rounded-[32px] border-8'
            : 'rounded-lg border border-line-strong',
        )}
      >
        <section
          aria-label="Careers page preview"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also by the keyboard
          tabIndex={0}
          className="quiet-scroll grid max-h-[620px] content-start gap-4 overflow-y-auto p-5 text-sm"
        >
          <p className="flex items-center gap-2 font-semibold">
            <Globe aria-hidden="true" className="size-4 shrink-0" style={{ color: site.accent }} />
            {site.companyName}
          </p>
          <p className="font-semibold text-2xl tracking-[-0.02em]">Work with us</p>
          <p className={mergeClasses('whitespace-pre-line', !site.intro && 'text-faint')}>
            {site.intro || 'A few words about working here show here.'}
          </p>
          <p className="text-muted">{plural(jobs.length, 'open job')}</p>
          {jobs.map(({ id, title, location, workType }) => (
            <div key={id} className="flex items-center gap-3 rounded-lg border border-line p-4">
              <div className="min-w-0 grow">
                <p className="font-medium">{title}</p>
                <MetaLine items={[location || 'Location', workTypeLabel(workType)]} />
              </div>
              <span
                className="rounded-md px-3 py-1.5 font-medium text-compact text-white"
                style={{ background: site.accent }}
              >
                Apply
              </span>
            </div>
          ))}
          {!jobs.length && (
            <p className="rounded-lg border border-line-strong border-dashed px-4 py-6 text-center text-muted">
              No open jobs right now. Publish one from Jobs.
            </p>
          )}
          <p className="text-compact text-faint">We never ask for money to apply.</p>
        </section>
      </div>
    </section>
  )
}
