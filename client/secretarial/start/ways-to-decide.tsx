/*
 * Offers four tiles, one for each kind of decision, and hands the chosen kind to the `decide` of
 * the open book. Nothing is saved here: the view is read only to word two of the tiles and to shut
 * one of them. It has to be rendered inside the provider of the book, since `useBook` throws
 * without one.
 */
import { CalendarCheck, FileSignature, Landmark, UsersRound } from 'lucide-react'
import { paperDate } from '../../../model/secretarial/phrases'
import { Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { ActionTile } from './action-tile'
import { lastHeld } from './board-gap'

/**
 * Goes along as the `items` of the `agm` start, so a yearly meeting begins with these three; the
 * other kinds pass no items.
 */
const YEARLY_BUSINESS = ['gm-accounts', 'gm-directors', 'gm-auditor']

/** The four ways in which a company decides. */
export function WaysToDecide() {
  const { view, decide } = useBook()
  const lastAgm = lastHeld(view, 'agm')
  // Only an exact 'no' shuts the tile and changes its text; any other value leaves it open.
  const mayCirculate = view.s.circulation !== 'no'
  return (
    <Section title="What does the company need to do?" tour="cs-actions">
      <div className="grid gap-3 sm:grid-cols-2 lg:grid-cols-4">
        <ActionTile
          icon={Landmark}
          title="Board meeting"
          text="Notice, minutes and every paper that follows."
          onClick={() => decide({ kind: 'board' })}
        />
        <ActionTile
          icon={FileSignature}
          title="Resolution by circulation"
          text={mayCirculate ? 'Signed by the directors, no meeting.' : "Your Articles don't allow it."}
          disabled={!mayCirculate}
          onClick={() => decide({ kind: 'circular' })}
        />
        <ActionTile
          icon={CalendarCheck}
          title="Annual General Meeting"
          text={
            lastAgm ? `Last held ${paperDate(lastAgm)}.` : 'Every calendar year; the first within 18 months.'
          }
          onClick={() => decide({ kind: 'agm', items: YEARLY_BUSINESS })}
        />
        <ActionTile
          icon={UsersRound}
          title="Extraordinary meeting"
          text="Shareholders' special resolutions."
          onClick={() => decide({ kind: 'egm' })}
        />
      </div>
    </Section>
  )
}
