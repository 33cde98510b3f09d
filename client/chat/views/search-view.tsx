/*
 * Searches messages while somebody types and shows the matches page by page. Text and filters are
 * joined into one string, `question`, which `useTyped` hands back only after a pause; until both
 * are equal the view shows that it is searching. Then `Hits` is mounted with the question as its
 * key, so each question starts with a list of its own. The filters are state of this view and pass
 * through the same pause as the text.
 */
import { useEffect, useState } from 'react'
import type { ChatBoot, ChatChannel, SearchFilters } from '../../../model/chat/chat'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { Loading } from '../../ui/loading'
import { MoreRows } from '../../ui/more-rows'
import { OutsideText } from '../../ui/outside-text'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PeopleList } from '../../ui/pickers/people-list'
import { Picker } from '../../ui/pickers/picker'
import { ErrorState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { channelTitle } from '../data/titles'
import type { OpenMessage } from './chat-hit-row'
import { ChatViewHeader } from './chat-view-header'
import { MessageHits } from './message-hits'
import { useUndeleted } from './use-undeleted'
import { EmptyView, ViewList } from './view-list'

/**
 * Also tells where the matches end: an answer with fewer than this is taken for the last page.
 */
const SEARCH_PAGE_SIZE = 40
/**
 * Milliseconds that a question must stand unchanged before it is sent.
 */
const PAUSE = 250
const PRESETS = 'all today yesterday week lastweek 30d month lastmonth quarter'.split(' ')
/**
 * Both the first value and what Clear goes back to. Its preset 'all' means no limit in time, so
 * its dates are never sent.
 */
const EVER = rangeFromPreset('all')

interface SearchViewProps {
  /** what was typed, at least two letters */
  text: string
  boot: ChatBoot
  /** the open conversation; empty when none is */
  here: string
  onOpen: OpenMessage
  onClose(): void
}

/** The messages that hold what somebody typed, from all that they may read. */
export function SearchView({ text, boot, here, onOpen, onClose }: SearchViewProps) {
  const [channel, setChannel] = useState('')
  const [author, setAuthor] = useState('')
  const [range, setRange] = useState<DateRange>(EVER)
  const isFiltered = Boolean(channel || author || range.preset !== 'all')
  // A filter that isn't set is left out altogether, since spreading an empty string or false adds
  // nothing. Without any filter this is {}, and only `limit` goes along with the text.
  const filters: SearchFilters = {
    ...(channel && { channelId: channel }),
    ...(author && { authorId: author }),
    ...(range.preset !== 'all' && { from: range.from, to: range.to }),
  }
  // A string, because the filters are a new object on each render: compared as objects, the
  // question would never equal the one asked, and the timer would start over with every render.
  const question = JSON.stringify({ text, filters })
  const asked = useTyped(question)
  // Undefined when nothing is chosen, or when the chosen conversation is no longer in `boot`; the
  // header then says 'one conversation'.
  const chosen = boot.channels.find(({ id }) => id === channel)
  return (
    <section aria-label="Search" className="flex h-full min-w-0 grow flex-col">
      <ChatViewHeader
        title={`Search: “${text}”`}
        text={
          channel ? (
            <>
              In <OutsideText>{chosen ? shortPlace(chosen, boot) : 'one conversation'}</OutsideText>
            </>
          ) : (
            'Every conversation you can read'
          )
        }
        onBack={onClose}
      >
        <Button variant="outline" size="sm" className="max-[768px]:hidden" onClick={onClose}>
          Close
        </Button>
      </ChatViewHeader>
      <div className="shrink-0 border-line border-b px-5 py-2.5 max-md:px-4">
        <ToolbarRow
          end={
            isFiltered && (
              <Button
                variant="ghost"
                size="sm"
                onClick={() => {
                  // React puts the three changes into one render, so clearing makes one new
                  // question and not three.
                  setChannel('')
                  setAuthor('')
                  setRange(EVER)
                }}
              >
                Clear
              </Button>
            )
          }
        >
          <OutsideText className="contents">
            <FilterPicker label="In" value={channel} options={placesIn(boot, here)} onChange={setChannel} />
          </OutsideText>
          <AuthorPicker boot={boot} value={author} onChange={setAuthor} />
          <DateRangePicker label="When" presets={PRESETS} value={range} onChange={setRange} />
        </ToolbarRow>
      </div>
      <ViewList>
        {asked === question ? (
          <Hits
            key={question}
            text={text}
            filters={filters}
            isFiltered={isFiltered}
            boot={boot}
            onOpen={onOpen}
          />
        ) : (
          <Loading label="Searching" />
        )}
      </ViewList>
    </section>
  )
}

/** What was asked last, once somebody has stopped typing. */
function useTyped(question: string) {
  // No question equals this first value, as each is the JSON of an object, so even the first
  // search waits for the pause.
  const [asked, setAsked] = useState('')
  useEffect(() => {
    // A new question clears the timer of the one before. When 'in' turns into 'invoice' within 250
    // ms, only 'invoice' is handed back.
    const timer = setTimeout(setAsked, PAUSE, question)
    return () => clearTimeout(timer)
  }, [question])
  return asked
}

interface HitsProps extends Pick<SearchViewProps, 'text' | 'boot' | 'onOpen'> {
  filters: SearchFilters
  isFiltered: boolean
}

function Hits({ text, filters, isFiltered, boot, onOpen }: HitsProps) {
  const {
    items: found,
    next,
    more,
    error,
    reload,
  } = usePages(
    async ({ after }) => {
      // The place in the list is a message id, held as a string between pages and turned into a
      // number for the service. The first page has none and sends no `before`.
      const before = after ? { before: Number(after) } : {}
      const items = await rpc('chat.search', text, { limit: SEARCH_PAGE_SIZE, ...filters, ...before })
      // Counts on the oldest match coming last: 40 items that end with id 60 give '60', and the
      // next page asks for what lies before it. One item gives undefined and ends the list. When
      // exactly 40 matches exist, one more page is offered and comes back empty.
      return { items, next: items.length < SEARCH_PAGE_SIZE ? undefined : String(items.at(-1)?.id) }
    },
    { text, filters },
  )
  // Deleted messages are dropped only after `next` was worked out from the full answer, so a
  // deletion can't make a full page look like the last one.
  const items = useUndeleted(found)
  // Comes before the check for items, as a first page that failed has none and would seem to load
  // forever.
  if (error) return <ErrorState error={error} retry={reload} />
  if (!items) return <Loading label="Searching" />
  if (!items.length)
    return (
      <EmptyView
        text={`No messages match “${text}”${isFiltered ? ' with these filters' : ''}. Search finds words in Bangla, Banglish and English, and file names.`}
      />
    )
  return (
    <>
      <MessageHits messages={items} boot={boot} onOpen={onOpen} />
      <MoreRows next={next} more={more} ask="Show older matches" />
    </>
  )
}

const shortPlace = (channel: ChatChannel, { people }: ChatBoot) =>
  channel.kind === 'dm' ? channelTitle(channel, people) : `#${channel.name}`

/**
 * Offers everywhere first, then the open conversation, then those that the reader is a member of
 * or that aren't private. The open one is listed even if it would fail that test, and is kept out
 * of the others so that it doesn't stand there twice. When none is open, `current` is undefined
 * and nothing is held back for it.
 */
function placesIn(boot: ChatBoot, here: string) {
  const current = boot.channels.find(({ id }) => id === here)
  const others = boot.channels.filter(one => one !== current && (one.member || !one.private))
  return [
    { id: '', label: 'Everywhere' },
    ...(current ? [{ id: here, label: `This one (${shortPlace(current, boot)})` }] : []),
    ...others.map(one => ({ id: one.id, label: shortPlace(one, boot) })),
  ]
}

interface AuthorPickerProps {
  boot: ChatBoot
  value: string
  onChange(person: string): void
}

function AuthorPicker({ boot: { me, people }, value, onChange }: AuthorPickerProps) {
  // The reader comes first as 'Me' and is taken out of the people, or the same id would be offered
  // twice.
  const choices = [{ id: me.id, name: 'Me' }, ...people.filter(({ id }) => id !== me.id)]
  return (
    <Picker label="From" text={choices.find(({ id }) => id === value)?.name ?? 'Anyone'}>
      {close => (
        <div className="w-72">
          <PeopleList
            anyone="Anyone"
            people={choices}
            value={value}
            onChange={person => {
              onChange(person)
              close()
            }}
          />
        </div>
      )}
    </Picker>
  )
}
