/*
 * Prepares a research brief on the service and leads the reader to the assistant with it, then
 * takes the reply back through the paste form. Pressing the button opens a blank tab first,
 * fetches the brief, and sends that tab to the address that came with it. The brief is also kept
 * for a link and a copy button, for when the tab didn't open. The waiting box depends on
 * ai.waiting, so it doesn't need the brief held here.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { RESEARCH_FOCUS, type ResearchFocus, type ResearchState } from '../../../model/compliance/suggestion'
import { toClipboard } from '../../core/clipboard'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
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
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { momentDay } from '../kit/moment-day'
import { PasteAnswerSheet } from './paste-answer-sheet'
import { ResearchSettingsSheet } from './research-settings-sheet'

/** Hands a brief to the outside assistant, and takes what it found. */
export function ResearchBar({ ai, onFound }: { ai: ResearchState; onFound(): Promise<unknown> }) {
  const { me } = useCompliance().boot
  const [focus, setFocus] = useState<ResearchFocus>('all')
  // The last brief fetched here. It's lost when the bar is unmounted, and the fallback line with
  // it; another press fetches a new one.
  const [handed, setHanded] = useState<{ claudeUrl: string; claudePrompt: string }>()
  const [isBusy, setBusy] = useState(false)
  // One value for both forms, so they can't be open together. Each is mounted afresh when chosen,
  // and so starts with fresh entries.
  const [dialog, setDialog] = useState<'paste' | 'settings'>()

  // Keep window.open ahead of the first await. The browser ties the permission to open a tab to
  // the press, and waiting for the service could use it up.
  async function openResearchTab() {
    // a tab that is opened later than the press is taken for an advertisement
    const tab = window.open('', '_blank')
    // The browser gives null when it blocks the tab. The brief is still fetched then, and the
    // message points to the link below.
    if (tab) {
      // Cuts the new page's way back to this one. It's done by hand because asking for noopener in
      // window.open would return null, leaving no tab to write to or steer.
      tab.opener = null
      tab.document.title = 'Opening Claude'
      tab.document.body.textContent = 'Writing the research brief and opening Claude…'
    }
    setBusy(true)
    try {
      // Reloads the compliance store as well, before the tab moves on; a failed reload therefore
      // ends in the catch too.
      const brief = await saved(rpc('legacy:apiKxAiClaude', focus))
      setHanded(brief)
      // The reader may have closed the tab during the wait. Using replace keeps the placeholder
      // page out of the tab's history, so Back doesn't return to it.
      if (tab && !tab.closed) tab.location.replace(brief.claudeUrl)
      toast.success(
        tab ? 'Claude is open in a new tab. Press send there.' : 'Use “Open Claude with the prompt” below.',
      )
    } catch (error) {
      // Without this a refused brief would leave the placeholder tab standing.
      tab?.close()
      toast.error(errorOr(error, 'Something went wrong.'))
    } finally {
      setBusy(false)
    }
  }
  async function copyPrompt() {
    // The copy button appears once handed is set, so the empty text is just a fallback for the
    // type.
    if (await toClipboard(handed?.claudePrompt ?? ''))
      toast.success('Copied. Paste it into Claude with web search on.')
    else toast.error('The browser refused to copy. Open Claude with the link instead.')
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
          <Button disabled={isBusy} onClick={openResearchTab}>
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
      {dialog === 'paste' && <PasteAnswerSheet onFound={onFound} onClose={() => setDialog(undefined)} />}
      {dialog === 'settings' && <ResearchSettingsSheet ai={ai} onClose={() => setDialog(undefined)} />}
    </div>
  )
}
