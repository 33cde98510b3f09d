/*
 * Puts together the start tab, from what is missing or waiting to what can be begun. Sections that
 * open an editor reach it through the book's context, while those that lead to another tab call
 * onTab, which the page supplies. The setup, waiting and filings sections hide themselves when
 * they have nothing to show, so no conditions are needed here.
 */
import { BookOpenText, Mail, Megaphone } from 'lucide-react'
import { InfoTip } from '../../ui/info-tip'
import { useBook } from '../use-book'
import { ShortcutTile } from './action-tile'
import { CommonDecisions } from './common-decisions'
import { DecisionFilings } from './decision-filings'
import { SetupChecklist } from './setup-checklist'
import { WaitingOnYou } from './waiting-on-you'
import { WaysToDecide } from './ways-to-decide'

interface StartTabProps {
  /**
   * Names only the tabs that this one leads to. The page's own setter accepts every tab, so it
   * fits.
   */
  onTab(tab: 'book' | 'registers' | 'company'): void
}

/** What waits, and everything that can be begun. */
export const StartTab = ({ onTab }: StartTabProps) => (
  <>
    <SetupChecklist onSetUp={() => onTab('company')} />
    <WaitingOnYou onMinuteBook={() => onTab('book')} />
    <WaysToDecide />
    <CommonDecisions />
    <Shortcuts onRegisters={() => onTab('registers')} />
    <DecisionFilings />
    <p className="flex items-center gap-1 text-compact text-muted">
      {LAWS}
      <InfoTip label={LAWS}>
        Drafted to the Companies Act 1994 (as amended in 2020) and the ICSB Bangladesh Secretarial Standards
        (BSS-1 to BSS-6). The standards bind listed companies; for a private company they're the practice
        banks and auditors look for. Have an advocate or chartered secretary check anything unusual.
      </InfoTip>
    </p>
  </>
)

/**
 * Declared below StartTab, which works because it is read only when the component renders, after
 * the whole module has run.
 */
const LAWS = 'Which laws these papers follow'

function Shortcuts({ onRegisters }: { onRegisters(): void }) {
  // The first two tiles open the letter writer, one with nothing chosen and one with the general
  // notice as its template. The third only changes the tab, as registers are printed there.
  const { writeLetter } = useBook()
  return (
    <div className="mb-10 grid gap-3 sm:grid-cols-3">
      <ShortcutTile
        icon={Mail}
        title="Write to a bank or authority"
        text="Statements, NBR, RJSC, trade licence…"
        onClick={() => writeLetter({})}
      />
      <ShortcutTile
        icon={Megaphone}
        title="Send an official notice"
        text="To directors, members or the public."
        onClick={() => writeLetter({ template: 'notice-general' })}
      />
      <ShortcutTile
        icon={BookOpenText}
        title="Print a register"
        text="Members, directors, charges…"
        onClick={onRegisters}
      />
    </div>
  )
}
