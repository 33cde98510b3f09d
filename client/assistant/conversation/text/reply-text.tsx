/*
 * Turns the text of a reply into React elements. The links are tidied in the whole text first,
 * then it is parsed into blocks, and each line is cut into pieces that `Piece` draws. The known
 * links and the open handler travel down beside the text to the pieces. All of it is parsed again
 * on each render of `ReplyText`, so `Block` is memoized by content and finished blocks are left
 * alone while the text grows.
 */
import { Fragment, type MouseEvent, memo } from 'react'
import type { PageTarget, ReplyLinks } from '../../../../model/assistant/conversation'
import { routeUrl } from '../../../core/routes'
import { type InlinePiece, inlinePieces, withTidyLinks } from './inline-pieces'
import { parseReplyBlocks, type ReplyBlock } from './reply-blocks'

interface ReplyTextProps {
  text: string
  /** more is coming */
  typing?: boolean
  links?: ReplyLinks
  onOpen?(target: PageTarget): void
}

/** What the assistant writes. Its text never becomes markup of the page: only what stands here. */
export function ReplyText({ text, typing = false, ...linking }: ReplyTextProps) {
  // Tidying has to come before parsing: `**[Plan](task:7)**` alone on a line would otherwise match
  // the pattern for bold headings, while without its asterisks it is a paragraph with a link.
  const blocks = parseReplyBlocks(withTidyLinks(text, typing))
  return (
    <div className="wrap-anywhere space-y-2 text-sm leading-[1.6]">
      {blocks.map((block, place) => (
        <Block key={place} {...block} {...linking} hasCaret={typing && place === blocks.length - 1} />
      ))}
      {typing && blocks.length === 0 && (
        <p>
          <Caret />
        </p>
      )}
    </div>
  )
}

type Linking = Pick<ReplyTextProps, 'links' | 'onOpen'>
type BlockProps = ReplyBlock & Linking & { hasCaret: boolean }

/**
 * The caret is a flag of each block, so when a new block begins, the one before it is drawn once
 * more to lose its caret.
 */
const Block = memo(function Block({ kind, lines, hasCaret, ...linking }: BlockProps) {
  if (kind === 'paragraph' || kind === 'heading')
    return (
      <p className={kind === 'heading' ? 'pt-1 font-semibold' : undefined}>
        {lines.map((line, place) => (
          <Fragment key={place}>
            {place > 0 && <br />}
            <Inline line={line} {...linking} />
          </Fragment>
        ))}
        {hasCaret && <Caret />}
      </p>
    )
  // The parser drops the written numbers and the browser counts from 1, so a lone item written as
  // `3. Pay` is shown as 1.
  const List = kind === 'numbers' ? 'ol' : 'ul'
  return (
    <List
      className={`space-y-1 pl-5 marker:text-violet-ink/70 ${kind === 'numbers' ? 'list-decimal' : 'list-disc'}`}
    >
      {lines.map((line, place) => (
        <li key={place}>
          <Inline line={line} {...linking} />
          {hasCaret && place === lines.length - 1 && <Caret />}
        </li>
      ))}
    </List>
  )
}, isSameBlock)

/** The text is read anew with every word that arrives, but only its end has changed. */
function isSameBlock({ lines: before, ...was }: BlockProps, { lines, ...is }: BlockProps) {
  // Each parse makes new `lines` arrays, so they are compared by content. The length is needed as
  // well, since `every` alone would accept a list that only lost its last lines. A prop added to
  // `Block` must be compared here too, or its changes will not show.
  return (
    lines.length === before.length &&
    lines.every((line, place) => line === before[place]) &&
    is.kind === was.kind &&
    is.hasCaret === was.hasCaret &&
    is.links === was.links &&
    is.onOpen === was.onOpen
  )
}

const Caret = () => <span aria-hidden="true" className="vexo-caret" />

const Inline = ({ line, ...linking }: { line: string } & Linking) =>
  inlinePieces(line).map((piece, place) => <Piece key={place} {...piece} {...linking} />)

function Piece({ kind, text, target = '', links, onOpen }: InlinePiece & Linking) {
  if (kind === 'bold') return <b className="font-semibold">{text}</b>
  if (kind === 'aside') return <span className="text-muted">{text}</span>
  if (kind === 'code') return <code className="rounded-sm bg-surface px-1 py-0.5 text-compact">{text}</code>
  if (kind === 'text') return text
  // Only links get this far. The target is just a key into `links`, never an address by itself.
  const page = links?.[target]
  // Without a known page or a handler the label stays as emphasised words, not as a link that
  // leads nowhere.
  if (!page || !onOpen) return <em className="font-medium not-italic">{text}</em>
  const open = (event: MouseEvent) => {
    // with these keys the browser opens it in a window of its own
    if (event.ctrlKey || event.metaKey || event.shiftKey) return
    // Without this a plain click would also follow the `href` and leave the running page.
    event.preventDefault()
    onOpen(page)
  }
  // a button would be a block: the text after it would begin a new line
  return (
    <a
      href={routeUrl(page.page, page.params)}
      title={`Open ${text}`}
      onClick={open}
      className="no-hit font-medium underline decoration-line-strong underline-offset-3 transition-colors hover:decoration-current"
    >
      {text}
    </a>
  )
}
