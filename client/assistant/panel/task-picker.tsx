/*
 * Offers things to take along with a question while the focus stays in the message field. Work,
 * team and found documents are gathered separately, taskRows puts them into one list, and useMark
 * keeps track of the row that the keys mean. The keys are taken over on the field itself, and the
 * marked row is announced there through aria attributes. A pick hands the row's task to the
 * caller, who also has to close the list.
 */
import { AtSign, CornerDownLeft } from 'lucide-react'
import { type RefObject, useEffect, useId, useState } from 'react'
import type { VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import type { DocumentItem } from '../../../model/documents/hub'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { useOwnKeys } from '../../ui/form/use-own-keys'
import { mergeClasses } from '../../ui/merge-classes'
import { keptMyWork, loadMyWork } from './load-my-work'
import { SEARCHES_FROM, type TaskRow, taskRows } from './task-rows'

/**
 * Milliseconds without typing before documents are searched, so that a quickly typed word costs
 * one request.
 */
const TYPING_PAUSE = 220

interface TaskPickerProps {
  /** the field in which the @ was typed: it keeps the focus, and its keys move through the list */
  field: RefObject<HTMLTextAreaElement | null>
  /** what stands after the @ */
  query: string
  page: VexoPage
  today: string
  onPick(task: VexoTask): void
  onClose(): void
}

/** Brings one thing along with a question. */
export function TaskPicker({ field, query, page, today, onPick, onClose }: TaskPickerProps) {
  const list = useId()
  const work = useMyWork()
  const documents = useDocuments(query)
  const team = useAuth()?.boot.team ?? []
  const rows = taskRows({ query, page, today, work: work ?? [], team, documents })
  const { marked, mark, move } = useMark(rows, query)
  const optionId = (row: TaskRow) => `${list}-${row.key}`

  // Without a marked row, arrows, Enter and Tab aren't taken over here. Escape is taken either
  // way.
  useOwnKeys(true, field, {
    ...(marked && {
      ArrowDown: () => move(1),
      ArrowUp: () => move(-1),
      Enter: () => onPick(marked.task),
      Tab: () => onPick(marked.task),
    }),
    Escape: onClose,
  })
  useListOf(field, list, marked && optionId(marked))

  return (
    <div className="vkx-fade-in absolute inset-x-0 bottom-full z-10 mb-1.5 rounded-lg border border-line bg-card p-1 shadow-float">
      <p className="flex items-center gap-1.5 px-2 py-1.5 text-muted text-xs">
        <AtSign className="size-3.5 shrink-0" aria-hidden="true" />
        <span>Bring something to Vexo: what needs you, people, documents{!work && ' · loading…'}</span>
      </p>
      {work && !rows.length && (
        <p className="px-2 pb-2 text-sm">
          {query && `Nothing matches “${query}”. `}Vexo also sees what's on your screen, so you can just say
          “this”.
        </p>
      )}
      {rows.length > 0 && (
        <div
          id={list}
          role="listbox"
          aria-label="Bring a task to Vexo"
          className="quiet-scroll max-h-[min(260px,calc(var(--vvh,100dvh)*0.35))] overflow-y-auto overscroll-contain"
        >
          {rows.map(row => (
            <TaskOption
              key={row.key}
              id={optionId(row)}
              row={row}
              isMarked={row === marked}
              onMark={() => mark(row)}
              onPick={() => onPick(row.task)}
            />
          ))}
        </div>
      )}
    </div>
  )
}

interface TaskOptionProps {
  id: string
  row: TaskRow
  isMarked: boolean
  onMark(): void
  onPick(): void
}

const TaskOption = ({ id, row: { label, sub, late }, isMarked, onMark, onPick }: TaskOptionProps) => (
  <button
    id={id}
    type="button"
    role="option"
    tabIndex={-1}
    aria-selected={isMarked}
    ref={isMarked ? scrollIntoList : undefined}
    // the field keeps the focus
    onMouseDown={event => event.preventDefault()}
    onMouseMove={onMark}
    onClick={onPick}
    className={mergeClasses(
      'flex min-h-11 w-full items-center gap-2 rounded-sm px-2 py-1 text-left',
      isMarked && 'bg-hover',
    )}
  >
    <span className="min-w-0 grow">
      <span className="block truncate text-sm">{label}</span>
      <span className={mergeClasses('block truncate text-muted text-xs', late && 'text-bad')}>
        {sub}
        {late && ' · late'}
      </span>
    </span>
    {isMarked && <CornerDownLeft className="size-4 shrink-0 text-muted coarse:hidden" aria-hidden="true" />}
  </button>
)

/**
 * Being the same function at each render, it runs when a row becomes marked and not on later
 * renders; React passes null when the mark leaves. The second ?. covers places without
 * scrollIntoView, such as jsdom. With nearest, a row already in view doesn't move.
 */
const scrollIntoList = (option: HTMLElement | null) => option?.scrollIntoView?.({ block: 'nearest' })

/** Nothing until it's there; a list that can't be read is left out. */
function useMyWork() {
  const [work, setWork] = useState(keptMyWork)
  useEffect(() => {
    // A failure becomes an empty list, because undefined means still loading and would keep the
    // loading note up.
    loadMyWork().then(setWork, () => setWork([]))
  }, [])
  return work
}

function useDocuments(query: string) {
  const [documents, setDocuments] = useState<DocumentItem[]>([])
  useEffect(() => {
    if (query.length < SEARCHES_FROM) return setDocuments([])
    // Belongs to this query's run of the effect. The cleanup sets it, so a slow answer for “le”
    // can't replace the documents for “lea”.
    let isOld = false
    const show = (found: DocumentItem[]) => !isOld && setDocuments(found)
    const search = () =>
      rpc('documents.list', { view: 'all', q: query }).then(
        ({ items }) => show(items),
        () => show([]),
      )
    const timer = setTimeout(search, TYPING_PAUSE)
    return () => {
      isOld = true
      clearTimeout(timer)
    }
  }, [query])
  return documents
}

/** The row that a key picks: the first, until somebody moves on. It stays marked when others join the list. */
function useMark(rows: TaskRow[], query: string) {
  // The query is kept with the key, so typing on makes the old choice void and the mark goes back
  // to the first row.
  const [chosen, setChosen] = useState({ query, key: '' })
  // It is -1 also when the chosen row has gone, and Math.max below turns that into the first.
  // Going by key keeps the mark on its row when others join before it.
  const place = chosen.query === query ? rows.findIndex(({ key }) => key === chosen.key) : -1
  const mark = (row?: TaskRow) => row && setChosen({ query, key: row.key })
  return {
    marked: rows[Math.max(0, place)],
    mark,
    // Adding the length keeps the sum from going below zero, and the remainder wraps round: of 3
    // rows, up from place 0 gives (0 - 1 + 3) % 3 = 2, and down from 2 gives 0. With no rows the
    // result is NaN, which finds no row, and mark does nothing.
    move: (by: 1 | -1) => mark(rows[(Math.max(0, place) + by + rows.length) % rows.length]),
  }
}

/** Says which option is meant, to those who hear the field. */
function useListOf(field: RefObject<HTMLElement | null>, list: string, option?: string) {
  useEffect(() => {
    const box = field.current
    // Without a marked row there is no listbox to point to, so the field gets no attributes.
    if (!box || !option) return
    box.setAttribute('aria-controls', list)
    box.setAttribute('aria-activedescendant', option)
    return () => {
      box.removeAttribute('aria-controls')
      box.removeAttribute('aria-activedescendant')
    }
  }, [field, list, option])
}
