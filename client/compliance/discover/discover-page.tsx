import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import {
  RESEARCH_FOCUS,
  type ResearchFocus,
  type ResearchState,
  RUN_STAGE_WORDS,
  type Suggestion,
} from '../../../model/compliance/suggestion'
import { longDayText } from '../../../model/dates'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { LinkButton } from '../../ui/form/link-button'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY } from '../../ui/input'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { momentDay } from '../kit/moment-day'
import { PasteAnswer } from './paste-answer'
import { ResearchSettings } from './research-settings'
import { SuggestionSheet } from './suggestion-sheet'

/** What else the company should be doing, researched by an outside assistant. */
export function DiscoverPage() {
  const { ai } = useCompliance().boot
  if (ai) return <Discover ai={ai} />
  return (
    <Page width="read">
      <PageHeader
        title="Discover"
        desc="You don't have access to Discover. Ask an owner for “Run Claude research” or “Approve suggestions” in Roles and access."
      />
    </Page>
  )
}

type State = Suggestion['st']
const TABS: [State, string][] = [
  ['Pending', 'To decide'],
  ['Later', 'Later'],
  ['Approved', 'Approved'],
  ['Dismissed', 'Dismissed'],
]

function Discover({ ai }: { ai: ResearchState }) {
  const { data: all, error, reload } = useLoaded(() => rpc('legacy:apiKxSugg'))
  const [tab, setTab] = useState<State>('Pending')
  const [opened, setOpened] = useState<string>()
  const inTab = (state: State) => all?.filter(({ st }) => st === state) ?? []
  const score = ({ impact, confidence }: Suggestion) => impact * 2 + confidence
  const shown = tab === 'Pending' ? inTab(tab).sort((one, other) => score(other) - score(one)) : inTab(tab)
  return (
    <Page width="read">
      <PageHeader title="Discover" desc="What else the company should be doing, researched by Claude." />
      {ai.canRun && <ResearchBar ai={ai} onFound={reload} />}
      <LastRun ai={ai} />
      <div data-tour="dis-tabs" className="my-5">
        <Tabs
          label="Suggestions"
          value={tab}
          onChange={id => setTab(id as State)}
          tabs={TABS.map(([id, label]) => ({ id, label, count: inTab(id).length || null }))}
        />
      </div>
      {!all && <NotLoaded error={error} retry={reload} rows={3} label="Loading suggestions" />}
      {all && shown.length === 0 && <NothingHere tab={tab} ai={ai} />}
      {shown.length > 0 && (
        <ul
          data-tour="dis-list"
          className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card"
        >
          {shown.map(suggestion => (
            <li key={suggestion.id}>
              <SuggestionRow suggestion={suggestion} onClick={() => setOpened(suggestion.id)} />
            </li>
          ))}
        </ul>
      )}
      <Runs ai={ai} />
      <SuggestionSheet
        suggestion={all?.find(({ id }) => id === opened)}
        canApprove={ai.canApprove}
        onClose={() => setOpened(undefined)}
      />
    </Page>
  )
}

function NothingHere({ tab, ai }: { tab: State; ai: ResearchState }) {
  if (tab !== 'Pending') return <EmptyState compact title="Nothing here" />
  return ai.runs.length ? (
    <EmptyState title="No new suggestions" body="Only useful findings with an official source appear here." />
  ) : (
    <EmptyState title="No research yet" body="Press Research to run the first one." />
  )
}

function SuggestionRow({ suggestion, onClick }: { suggestion: Suggestion; onClick(): void }) {
  const { title, kind, category, impact, deadline } = suggestion
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit w-full px-4 py-3 text-left transition-colors hover:bg-hover"
    >
      <span className="block font-medium text-sm">{title}</span>
      <span className="mt-1 flex flex-wrap items-center gap-2 text-compact text-muted">
        <Badge tone={kind === 'Law change' || kind === 'Correction' ? 'info' : 'violet'}>{kind}</Badge>
        {category} · impact {impact} of 5{deadline && ` · by ${longDayText(deadline)}`}
      </span>
    </button>
  )
}

/** Hands a brief to the outside assistant, and takes what it found. */
function ResearchBar({ ai, onFound }: { ai: ResearchState; onFound(): Promise<unknown> }) {
  const { me } = useCompliance().boot
  const [focus, setFocus] = useState<ResearchFocus>('all')
  const [handed, setHanded] = useState<{ claudeUrl: string; claudePrompt: string }>()
  const [isBusy, setBusy] = useState(false)
  const [dialog, setDialog] = useState<'paste' | 'settings'>()

  async function research() {
    // a tab that is opened later than the press is taken for an advertisement
    const tab = window.open('', '_blank')
    if (tab) {
      tab.opener = null
      tab.document.title = 'Opening Claude'
      tab.document.body.textContent = 'Writing the research brief and opening Claude…'
    }
    setBusy(true)
    try {
      const brief = await saved(rpc('legacy:apiKxAiClaude', focus))
      setHanded(brief)
      if (tab && !tab.closed) tab.location.replace(brief.claudeUrl)
      toast.success(
        tab ? 'Claude is open in a new tab. Press send there.' : 'Use “Open Claude with the prompt” below.',
      )
    } catch (error) {
      tab?.close()
      toast.error(errorOr(error, 'Something went wrong.'))
    } finally {
      setBusy(false)
    }
  }
  async function copyPrompt() {
    try {
      await navigator.clipboard.writeText(handed?.claudePrompt ?? '')
      toast.success('Copied. Paste it into Claude with web search on.')
    } catch {
      toast.error('The browser refused to copy. Open Claude with the link instead.')
    }
  }
  return (
    <div className="mb-4">
      <div className="flex gap-2">
        <div data-tour="dis-run" className="flex min-w-0 grow flex-wrap items-center gap-2">
          <NativeSelect
            aria-label="What to research"
            value={focus}
            onChange={next => setFocus(next as ResearchFocus)}
            className={`${FORM_ENTRY} w-auto`}
          >
            {Object.entries(RESEARCH_FOCUS).map(([key, label]) => (
              <option key={key} value={key}>
                {label}
              </option>
            ))}
          </NativeSelect>
          <Button disabled={isBusy} onClick={research}>
            {isBusy ? 'Preparing…' : ai.waiting ? 'Open Claude again' : 'Research'}
          </Button>
        </div>
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button data-tour="dis-more" variant="ghost" size="icon" aria-label="Results and settings">
              <Ellipsis />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={() => setDialog('paste')}>Paste Claude's answer</DropdownMenuItem>
            {me.admin && <DropdownMenuItem onSelect={() => setDialog('settings')}>Settings</DropdownMenuItem>}
          </DropdownMenuContent>
        </DropdownMenu>
      </div>
      {handed && (
        <p className="mt-2 text-compact text-muted">
          Claude didn’t open?{' '}
          <a
            href={handed.claudeUrl}
            target="_blank"
            rel="noopener noreferrer"
            className="font-medium text-violet-ink"
          >
            Open Claude with the prompt
          </a>
          , or <LinkButton onClick={copyPrompt}>copy the prompt</LinkButton> and paste it into a new Claude
          chat.
        </p>
      )}
      {ai.waiting && (
        <div className="mt-3 rounded-lg bg-surface px-4 py-3 text-sm">
          <p className="font-medium">
            Waiting for Claude’s results · started {momentDay(ai.waiting.started)}
          </p>
          <ol className="mt-1 list-decimal space-y-0.5 pl-5 text-muted">
            <li>Claude opened in a new tab with the research brief.</li>
            <li>Press send there and let it finish.</li>
            <li>
              Copy its whole reply and{' '}
              <LinkButton onClick={() => setDialog('paste')}>paste Claude's answer</LinkButton>.
            </li>
          </ol>
        </div>
      )}
      <PasteAnswer open={dialog === 'paste'} onFound={onFound} onClose={() => setDialog(undefined)} />
      <ResearchSettings ai={ai} open={dialog === 'settings'} onClose={() => setDialog(undefined)} />
    </div>
  )
}

function LastRun({ ai: { runs, autoNote } }: { ai: ResearchState }) {
  const last = runs.find(({ stage }) => stage === 'done')
  return (
    <p className="text-compact text-muted">
      {last
        ? `Last run ${momentDay(last.finished || last.started)} · ${last.kept} of ${last.found} passed our checks`
        : 'No research yet'}
      {autoNote && ` · Automatic: ${autoNote}`}
    </p>
  )
}

function Runs({ ai: { runs } }: { ai: ResearchState }) {
  if (!runs.length) return null
  return (
    <section className="mt-8">
      <GroupHeading title="Recent runs" />
      <ul className="space-y-1 text-compact text-muted">
        {runs.map(({ id, started, by, stage, kept, found, note }) => (
          <li key={id}>
            {[
              momentDay(started),
              by,
              RUN_STAGE_WORDS[stage],
              stage === 'done' && `${kept} of ${plural(found, 'finding')} passed our checks`,
              note,
            ]
              .filter(Boolean)
              .join(' · ')}
          </li>
        ))}
      </ul>
    </section>
  )
}
