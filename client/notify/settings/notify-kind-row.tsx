/*
 * Draws one kind with its channel switches and, when it has events to choose, a list of them that
 * opens below. Only whether the list is open is kept here. Each switch builds a whole new pref
 * with switchKind or switchEvent and hands it up, and the row then follows the pref that comes
 * back.
 */
import { ChevronDown, Lock } from 'lucide-react'
import { useState } from 'react'
import { CHANNELS } from '../../../model/notify/kinds'
import type { KindPref } from '../../../model/notify/methods'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { CHANNEL_LOOKS, ChannelSwitches } from './channels'
import { isCustom, switchEvent, switchKind } from './choices'
import { kindText } from './kinds'

interface NotifyKindRowProps {
  kind: string
  pref: KindPref
  /**
   * Gets the complete pref, with the events that weren't touched, so the parent can put it in
   * place of the old one.
   */
  onChange(pref: KindPref): void
}

/** One kind of notification: how it arrives, and on demand the same for each event in it. */
export function NotifyKindRow({ kind, pref, onChange }: NotifyKindRowProps) {
  const [open, setOpen] = useState(false)
  const { name, desc } = kindText(kind, pref)
  // A locked kind is treated as having no events even if its pref lists some. That takes away the
  // arrow, the button and the list together.
  const events = pref.locked ? [] : Object.entries(pref.events)
  // Ties the button to its list for screen readers. The element with this id stays in the page
  // while the list is closed, and it is unique as long as a kind has one row.
  const list = `np-ev-${kind}`
  // Built once because it goes into a button when there are events to open and into a plain div
  // when there are none. "Custom" shows once an event differs from its kind: email off for the
  // kind but on for one event is enough.
  const head = (
    <>
      <span className="flex items-center gap-2 font-medium text-sm">
        {name}
        {pref.locked && (
          <Badge className="h-5 px-1.5">
            <Lock aria-hidden="true" />
            Always on
          </Badge>
        )}
        {!pref.locked && isCustom(pref) && <Badge className="h-5 px-1.5">Custom</Badge>}
        {events.length > 0 && (
          <ChevronDown
            className={mergeClasses('size-4 text-faint transition-transform', open && 'rotate-180')}
            aria-hidden="true"
          />
        )}
      </span>
      <span className="mt-0.5 block text-compact text-muted">{desc}</span>
    </>
  )

  // The event list is a grid of one wide column and three of 48px. Each event's wrapper is
  // "contents" and ChannelSwitches returns bare buttons, so the label and three switches fill
  // exactly one line. The column count is written out, so it has to change along with CHANNELS.
  return (
    <div data-kind={kind} className="border-line border-t px-4 py-3 first:border-t-0">
      <div className="flex flex-wrap items-center gap-x-4 gap-y-3">
        {events.length ? (
          <button
            type="button"
            aria-expanded={open}
            aria-controls={list}
            onClick={() => setOpen(!open)}
            className="min-w-0 grow basis-60 rounded-sm text-left"
          >
            {head}
          </button>
        ) : (
          <div className="min-w-0 grow basis-60">{head}</div>
        )}
        <div className="flex gap-1.5 max-sm:w-full">
          <ChannelSwitches
            of={name}
            value={pref}
            disabled={Boolean(pref.locked)}
            onChange={(channel, on) => onChange(switchKind(pref, channel, on))}
          />
        </div>
      </div>
      {events.length > 0 && (
        <div id={list}>
          <Collapse open={open}>
            <div className="mt-3 grid grid-cols-[1fr_repeat(3,48px)] items-center justify-items-center gap-y-2 border-line border-t pt-3 text-compact">
              <span className="justify-self-start font-medium text-faint text-xs">Event by event</span>
              {CHANNELS.map(channel => (
                <span key={channel} className="text-faint text-xs">
                  {channel === 'app' ? 'App' : CHANNEL_LOOKS[channel].name}
                </span>
              ))}
              {events.map(([key, event]) => (
                <div key={key} className="contents">
                  <span className="justify-self-start pr-3">{event.label}</span>
                  <ChannelSwitches
                    round
                    of={event.label}
                    value={event}
                    onChange={(channel, on) => onChange(switchEvent(pref, key, channel, on))}
                  />
                </div>
              ))}
            </div>
          </Collapse>
        </div>
      )}
    </div>
  )
}
