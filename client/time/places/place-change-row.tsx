/*
 * Shows one request for a new home or office to whoever decides on it, with the old place, the new
 * one on a map, and the reason given. `ApprovalRow` gets the approve, undo and decline actions as
 * functions; all three reach the server with the id of the same request.
 */
import { firstName } from '../../../model/names'
import type { WaitingRowProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { OutsideText } from '../../ui/outside-text'
import { ApprovalRow } from '../approvals/approval-row'
import { exactDistance, googleMapsLink, placeLabel } from './place-words'

/** Somebody's new home or office. */
export function PlaceChangeRow({ record: change, onDone }: WaitingRowProps<'time.place'>) {
  // `movedM` is compared with `null`, so a distance of 0 is still shown. The accuracy `acc` is
  // left out for a place set on the map.
  const { id, name, movedM, src, acc, from, reason } = change
  // Anything other than `office` is worded as a home.
  const kind = change.kind === 'office' ? 'office' : 'home'
  return (
    <ApprovalRow
      name={name}
      approved={`${firstName(name)}'s new ${kind} is saved.`}
      approve={() => rpc('time.home.decide', id, 'approve', '', { undo: true })}
      undo={() => rpc('time.home.undo', id)}
      decline={{
        title: `Decline ${firstName(name)}'s new ${kind}?`,
        what: placeLabel(change),
        placeholder: 'Please set it from home, not the office.',
        // `why` is the approver's text, sent along with the decision.
        run: why => rpc('time.home.decide', id, 'decline', why),
      }}
      onDone={onDone}
    >
      <p>
        <span className="font-medium">{name}</span> · new {kind}
        {movedM !== null && `, ${exactDistance(movedM)} from the old one`}
        {src === 'map' && ' · placed on the map'}
      </p>
      <p className="mt-0.5 text-compact text-muted">
        {from && `${placeLabel(from)} → `}
        <a
          href={googleMapsLink(change)}
          target="_blank"
          rel="noreferrer"
          className="font-medium text-violet-ink hover:underline"
        >
          {placeLabel(change)}
        </a>
        {src !== 'map' && ` · ±${acc} m`}
        <OutsideText> · “{reason}”</OutsideText>
      </p>
    </ApprovalRow>
  )
}
