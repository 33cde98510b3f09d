/*
 * Shows a job's links, grouped by where they are posted, with their figures and an apply button
 * for a website. useLinks loads the links and holds the calls that change them; this tab splits
 * them into running and stopped and passes them to the sections. Two pieces of state say which
 * dialog is open: making holds the source a new link is for, opening the link whose settings are
 * shown.
 */
import { useState } from 'react'
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../../model/hiring/application'
import type { JobLink } from '../../../../model/hiring/link'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { Card, MetaLine, Row, Section } from '../../../ui/layout'
import { NotLoaded } from '../../../ui/not-loaded'
import { SourceBadge } from '../../kit/source-badge'
import type { JobTabProps } from '../editor-tabs'
import { ApplyButtonBuilder } from './apply-button-builder'
import { LinkFigures } from './link-figures'
import { LinkOpensDialog } from './link-opens-dialog'
import { NewLinkDialog } from './new-link-dialog'
import { SourceLinks } from './source-links'
import { useLinks } from './use-links'

/**
 * The order of the keys in APPLICANT_SOURCES is the order of the rows, and a source without links
 * still gets one.
 */
const SOURCES = Object.keys(APPLICANT_SOURCES) as ApplicantSource[]

/** Where the job is posted, and what each place brings. */
export function JobLinksTab({ editor: { saved, tick } }: JobTabProps) {
  // Passed on whole to SourceLinks, so the rows work on the same list as this tab.
  const own = useLinks(saved.id)
  // Both dialogs are open while their value is set and unmounted when it goes back to undefined,
  // so they start afresh next time.
  const [making, setMaking] = useState<ApplicantSource>()
  const [opening, setOpening] = useState<JobLink>()
  const { links, error, reload, turn } = own
  // Covers loading and failing alike: until there are links, NotLoaded gets the error, if there is
  // one, and the retry.
  if (!links) return <NotLoaded error={error} retry={reload} label="Loading links" />

  // archived is what stops a link, and a stopped one moves to its own section. With one running
  // and two stopped links, the figures below cover just the running one.
  const running = links.filter(({ archived }) => !archived)
  const stopped = links.filter(({ archived }) => archived)
  // The first running website link feeds the apply button. If the only one is stopped, this is
  // undefined, so the builder asks for a link even though an old one is listed under the stopped
  // ones.
  const website = running.find(({ source }) => source === 'website')
  // The draft notice goes by the saved status. The hint above the apply button shows while the
  // website link doesn't hide the details page, and its link opens the same dialog as the rows do.
  return (
    <div className="mx-auto max-w-[920px]">
      {saved.status === 'draft' && (
        <p role="status" className="mb-6 rounded-md bg-warn-soft px-4 py-3 text-sm text-warn">
          Links open the job once it's published. You can make and share them now.
        </p>
      )}
      <Section
        title="Where you'll post it"
        tour="hl-sources"
        info="Use a different link for each place you post. Every view, application and hire is counted against the link it came from."
      >
        <Card>
          {SOURCES.map((source, at) => (
            <SourceLinks
              key={source}
              source={source}
              isFirst={at === 0}
              links={running.filter(link => link.source === source)}
              own={own}
              job={saved}
              onMake={() => setMaking(source)}
              onOpens={setOpening}
            />
          ))}
        </Card>
      </Section>
      {stopped.length > 0 && (
        <Section
          title="Stopped links"
          info="A stopped link still opens the job page, without counting where people came from. Start it again to count it."
        >
          <Card>
            {stopped.map(({ id, source, label, applicants, hires }) => (
              <Row key={id}>
                <SourceBadge source={source} size={26} />
                <div className="min-w-0 grow">
                  <p className="truncate text-sm">
                    {[APPLICANT_SOURCES[source].label, label].filter(Boolean).join(' · ')}
                  </p>
                  <MetaLine items={[`${applicants} applied`, `${hires} hired`]} />
                </div>
                <Button variant="outline" size="sm" onClick={() => turn(id)}>
                  Start again
                </Button>
              </Row>
            ))}
          </Card>
        </Section>
      )}
      <Section
        title="Which link works"
        tour="hl-stats"
        info="Applicants who finish, and hires, per link. A cheap link that brings people who get hired beats a busy one that doesn't."
      >
        <LinkFigures links={running} />
      </Section>
      <Section
        title="Apply button for your website"
        tour="hl-button"
        info="Paste this where the job is described on your website. It opens the application with the Website link, so those applicants are counted there."
      >
        {website && !website.hide.includes('details') && (
          <p className="mb-3 text-muted text-sm">
            This link opens the job details first. Does your website already describe the role? Let the button
            go straight to sign-in and the form.{' '}
            <LinkButton onClick={() => setOpening(website)}>What it opens</LinkButton>
          </p>
        )}
        <ApplyButtonBuilder url={website?.url} onMake={() => setMaking('website')} />
      </Section>
      {making && (
        <NewLinkDialog
          source={making}
          others={running.filter(({ source }) => source === making).length}
          job={saved}
          onMake={async link => {
            // The guide's link mission is ticked only after the link was really made. The result
            // is also returned, so the dialog learns whether it worked.
            const isMade = await own.make(link)
            if (isMade) tick('link')
            return isMade
          }}
          onClose={() => setMaking(undefined)}
        />
      )}
      {opening && (
        <LinkOpensDialog
          link={opening}
          job={saved}
          onSave={hide => own.setOpens(opening.id, hide)}
          onClose={() => setOpening(undefined)}
        />
      )}
    </div>
  )
}
