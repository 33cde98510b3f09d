/*
 * Lays out the page where the careers settings are edited: the header with its switch and save
 * button, the link, the form and the preview. State and requests live in useCareers; this
 * component passes values down and hands changes back. An edit goes from the form to
 * careers.change, returns in site and so reaches form and preview together, while save sends it.
 */
import '../tours'
import { ExternalLink, Save } from 'lucide-react'
import { Button } from '../../ui/button'
import { CopyField } from '../../ui/copy-field'
import { Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ErrorState } from '../../ui/states'
import { Switch } from '../../ui/switch'
import { QrButton } from '../kit/qr-button'
import { CareersForm } from './careers-form'
import { CareersPreview } from './careers-preview'
import { useCareers } from './use-careers'

/** How the company's public page with its open jobs looks, and where it is. */
export function CareersSettingsPage() {
  const careers = useCareers()
  // site is saved with the unsaved edits on top. The link, the QR code and Open it use saved.url,
  // so an address still being typed doesn't reach them.
  const { site, saved, isDirty, busy, error, reload } = careers
  // Both come with the first answer. A loading error is shown only before that, with a retry that
  // loads settings and jobs again; a failed save tells of itself in a toast.
  if (!site || !saved)
    return (
      <Page>
        {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading the careers page" />}
      </Page>
    )
  // The switch sends at once and on its own, leaving typed changes unsaved, whereas Save waits for
  // isDirty. While either request runs both are disabled, so that they can't overlap.
  return (
    <Page>
      <PageHeader
        title="Careers page"
        desc="Your open jobs on one page, ready to link from your website."
        actions={
          <label
            htmlFor="careers-live"
            data-tour="hcp-publish"
            className="flex h-9 items-center gap-2 rounded-md border border-line px-3 text-sm"
          >
            <Switch
              id="careers-live"
              aria-label="Careers page is live"
              checked={site.published}
              disabled={busy}
              onCheckedChange={careers.publish}
            />
            <span className="min-w-12">{site.published ? 'Live' : 'Hidden'}</span>
          </label>
        }
        primary={{
          icon: Save,
          label: isDirty ? 'Save' : 'Saved',
          disabled: !isDirty || busy,
          onClick: careers.save,
        }}
      />
      <div className="grid items-start gap-x-10 lg:grid-cols-[minmax(0,1fr)_minmax(0,1.15fr)]">
        <div className="min-w-0">
          <Section
            title="Link"
            tour="hcp-link"
            info="Put this on your website's Careers menu. It always lists what's open right now."
          >
            <div className="flex items-center gap-2">
              <div className="min-w-0 grow">
                <CopyField value={saved.url} label="Careers page link" />
              </div>
              <QrButton url={saved.url} label="QR code" title="Careers page" fileName="careers" />
              <Button variant="outline" size="icon" aria-label="Open it" asChild>
                <a href={saved.url} target="_blank" rel="noopener" title="Open it">
                  <ExternalLink />
                </a>
              </Button>
            </div>
            {!site.published && (
              <p role="status" className="mt-3 text-sm text-warn">
                Hidden: the link shows “No open jobs right now”. Switch it to Live at the top.
              </p>
            )}
          </Section>
          <CareersForm site={site} onChange={careers.change} />
        </div>
        <CareersPreview site={site} jobs={careers.openJobs} />
      </div>
    </Page>
  )
}
