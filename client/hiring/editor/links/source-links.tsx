/*
 * Renders one source's block: a button to make a link and a row for each link passed in. Changes
 * to spend, name and running state go straight to the `own` actions, while making a link and
 * choosing what it opens are handed up to the parent. Rows keep no copy of the link, so a change
 * shows once the parent passes new `links`. The first row of the first source also carries the
 * anchors for the guided tour.
 */
import { Ellipsis, Plus } from 'lucide-react'
import { useState } from 'react'
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../../model/hiring/application'
import type { Job } from '../../../../model/hiring/job'
import { type JobLink, linkOpensSummary } from '../../../../model/hiring/link'
import { percentOf } from '../../../../model/numbers'
import { Button } from '../../../ui/button'
import { CopyField } from '../../../ui/copy-field'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { LinkButton } from '../../../ui/form/link-button'
import { MetaLine } from '../../../ui/layout'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { QrButton } from '../../kit/qr-button'
import { SourceBadge } from '../../kit/source-badge'
import { AdSpendEditor } from './ad-spend-editor'
import { RenameLink } from './rename-link'
import type { Links } from './use-links'

interface SourceLinksProps {
  source: ApplicantSource
  /**
   * Marks the source that carries the tour anchors. Set it on one source, or several elements
   * share the same anchor name.
   */
  isFirst: boolean
  /** those that run */
  links: JobLink[]
  /**
   * Passed through to the rows, which call `setSpend`, `rename` and `turn` on it.
   */
  own: Links
  job: Job
  onMake(): void
  /**
   * Gets the whole link, since the parent needs its current `hide` list to open the dialog.
   */
  onOpens(link: JobLink): void
}

/** One place to post the job, with the links made for it. */
export function SourceLinks({ source, isFirst, links, own, job, onMake, onOpens }: SourceLinksProps) {
  // The number of links decides the button's wording: "Make link" at zero, then "Another" with a
  // plus. On small screens "Another" is visually hidden, and the `aria-label` still names the
  // source.
  const { label, hint } = APPLICANT_SOURCES[source]
  return (
    <div data-tour={isFirst ? 'hl-row' : undefined} className="border-line border-t p-4 first:border-t-0">
      <div className="flex items-center gap-3">
        <SourceBadge source={source} size={30} />
        <div className="min-w-0 grow">
          <p className="font-medium text-sm">{label}</p>
          <p className="text-compact text-muted">{hint}</p>
        </div>
        <Button
          variant="outline"
          size="sm"
          aria-label={`${links.length ? 'Another' : 'Make'} ${label} link`}
          onClick={onMake}
        >
          {links.length > 0 && <Plus />}
          <span className={links.length ? 'max-sm:sr-only' : undefined}>
            {links.length ? 'Another' : 'Make link'}
          </span>
        </Button>
      </div>
      {links.map((link, at) => (
        <JobLinkRow
          key={link.id}
          link={link}
          own={own}
          job={job}
          isFirst={isFirst && at === 0}
          onOpens={() => onOpens(link)}
        />
      ))}
    </div>
  )
}

/**
 * `isFirst` is narrower here than in `SourceLinksProps`: the first link of the first source, so
 * that each anchor appears once.
 */
interface JobLinkRowProps extends Pick<SourceLinksProps, 'own' | 'job' | 'isFirst'> {
  link: JobLink
  onOpens(): void
}

/**
 * The finish rate shows a dash when nobody has applied, which avoids dividing by zero; 6 submitted
 * of 8 applicants gives 75%.
 */
function JobLinkRow({ link, own, job, isFirst, onOpens }: JobLinkRowProps) {
  const { id, source, label, url, hide, spend, views, applicants, submitted, hires } = link
  // Belongs to this row, and rows are keyed by link id, so the rename dialog stays with its link
  // when the list changes. It mounts on demand and therefore starts from the current label each
  // time.
  const [isNaming, setNaming] = useState(false)
  // The source's name without the link's own label; it is used for the copy field, the QR code's
  // title and its accessible label.
  const name = APPLICANT_SOURCES[source].label
  // When the summary is empty, its button is left out of the line. The menu entry "What it opens"
  // still leads to the same dialog.
  const opens = linkOpensSummary(hide)
  // Gives props to spread. Other rows get an empty object, so their components receive no `tour`
  // prop at all.
  const tour = (anchor: string) => (isFirst ? { tour: anchor } : {})
  return (
    <div className="vkx-fade-in mt-4 grid gap-2 sm:ml-11">
      <MetaLine
        items={[
          label,
          <span key="spend" data-tour={isFirst ? 'hl-spend' : undefined}>
            <AdSpendEditor spend={spend} onSave={taka => own.setSpend(id, taka)} />
          </span>,
          opens && (
            <LinkButton key="opens" onClick={onOpens}>
              {opens}
            </LinkButton>
          ),
        ]}
      />
      <div className="flex items-center gap-2">
        <div className="min-w-0 grow">
          <CopyField value={url} label={`${name} link`} {...tour('hl-copy')} />
        </div>
        <QrButton
          url={url}
          label={`QR code for the ${name} link`}
          title={`${job.title || 'Job'} · ${name}`}
          fileName={`${job.slug || 'job'}-${source}`}
          {...tour('hl-qr')}
        />
        <DropdownMenu>
          <DropdownMenuTrigger aria-label="Link options" className={ICON_BUTTON}>
            <Ellipsis />
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={onOpens}>What it opens</DropdownMenuItem>
            <DropdownMenuItem onSelect={() => setNaming(true)}>Rename</DropdownMenuItem>
            <DropdownMenuItem onSelect={() => own.turn(id)}>Stop this link</DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      </div>
      <div data-tour={isFirst ? 'hl-numbers' : undefined}>
        <MetaLine
          items={[
            `${views} views`,
            `${applicants} applied`,
            `${applicants ? `${percentOf(submitted, applicants)}%` : '–'} finished`,
            <span key="hires" className={hires ? 'text-good' : undefined}>
              {hires} hired
            </span>,
          ]}
        />
      </div>
      {isNaming && (
        <RenameLink label={label} onSave={next => own.rename(id, next)} onClose={() => setNaming(false)} />
      )}
    </div>
  )
}
