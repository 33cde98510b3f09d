/*
 * Draws a picture inside the editor and, while it is selected, a bar to place, size, describe or
 * remove it. The node's attributes are the only state: a button calls `change`, which writes them
 * into the document, and the changed node comes back as props. Place and width depend on each
 * other, so widthAt settles the width on each move and sizesAt the sizes on offer.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react'
import { PanelLeft, PanelRight, RectangleHorizontal, StretchHorizontal, Trash2 } from 'lucide-react'
import { Toolbar } from 'radix-ui'
import type { ComponentProps, CSSProperties } from 'react'
import { LONGEST_ALT, type PicturePlace, pictureLayout } from '../../../../model/rich/rich-doc'
import { mergeClasses } from '../../merge-classes'
import { keepsFocus, TOOL, ToolDivider } from '../tool'

/**
 * `as const` keeps each place a literal, so it fits PicturePlace when it is passed to `change`.
 */
const PLACES = [
  { place: 'left', label: 'Left, text beside it', icon: PanelLeft },
  { place: 'center', label: 'Centre', icon: RectangleHorizontal },
  { place: 'right', label: 'Right, text beside it', icon: PanelRight },
  { place: 'wide', label: 'Full width', icon: StretchHorizontal },
] as const

/** In percent of the text. */
const PICTURE_SIZES = { Small: 33, Medium: 50, Large: 75, Full: 100 }

interface Picture {
  src: string
  alt: string
  align: PicturePlace
  /**
   * In percent, as in PICTURE_SIZES.
   */
  width: number
}

/** A picture in the text being written, with its own bar while it's selected. */
export function PictureView({ node, selected, editor, getPos, deleteNode }: NodeViewProps) {
  const picture = node.attrs as Picture
  // The width reaches the stylesheet as the variable `--w`; the style below needs its cast because
  // CSSProperties knows no custom names.
  const { className, width } = pictureLayout(node.attrs)
  /** Leaves the picture selected, which replacing it with a changed one wouldn't. */
  const change = (attrs: Partial<Picture>) =>
    editor.commands.command(({ tr }) => {
      // All attributes go into one transaction, so a move that changes place and width is one step
      // to undo. Setting an attribute shifts no positions, so the same position serves each time.
      for (const [name, value] of Object.entries(attrs)) tr.setNodeAttribute(getPos() ?? 0, name, value)
      return true
    })
  return (
    <NodeViewWrapper
      as="figure"
      data-drag-handle
      className={mergeClasses(className, selected && 'rd-sel')}
      style={{ '--w': width } as CSSProperties}
    >
      <img src={picture.src} alt={picture.alt} draggable={false} />
      {selected && <PictureBar picture={picture} change={change} onRemove={deleteNode} />}
    </NodeViewWrapper>
  )
}

interface PictureBarProps {
  picture: Picture
  change(attrs: Partial<Picture>): void
  onRemove(): void
}

function PictureBar({ picture: { alt, align, width }, change, onRemove }: PictureBarProps) {
  const describe = () => {
    // Cancel gives null and changes nothing; an empty answer clears the description.
    const answer = prompt('Describe the picture in a few words', alt)
    if (answer !== null) change({ alt: answer.slice(0, LONGEST_ALT) })
  }
  // The bar is drawn inside the editable text, so contentEditable is switched off to keep the
  // cursor and typing out of it.
  return (
    <Toolbar.Root
      aria-label="Picture"
      contentEditable={false}
      onMouseDown={keepsFocus}
      className="rd-imgbar hscroll"
    >
      {PLACES.map(({ place, label, icon: Icon }) => (
        <BarButton
          key={place}
          aria-label={label}
          title={label}
          aria-pressed={align === place}
          onClick={() => change({ align: place, width: widthAt(place, width) })}
        >
          <Icon aria-hidden="true" />
        </BarButton>
      ))}
      <ToolDivider />
      {sizesAt(align).map(([name, size]) => (
        <BarButton key={name} aria-pressed={width === size} onClick={() => change({ width: size })}>
          {name}
        </BarButton>
      ))}
      {align !== 'wide' && <ToolDivider />}
      <BarButton title="Describe the picture (for screen readers)" onClick={describe}>
        {alt ? 'Alt ✓' : 'Alt text'}
      </BarButton>
      <BarButton
        aria-label="Remove the picture"
        title="Remove the picture"
        onClick={onRemove}
        className="text-bad hover:text-bad"
      >
        <Trash2 aria-hidden="true" />
      </BarButton>
    </Toolbar.Root>
  )
}

const BarButton = ({ className, ...rest }: ComponentProps<typeof Toolbar.Button>) => (
  <Toolbar.Button {...rest} className={mergeClasses(TOOL, 'h-7 min-w-7 px-1.5 text-xs', className)} />
)

/** Text needs room beside a picture. */
function widthAt(place: PicturePlace, width: number) {
  // A width of 75 moved from the centre to the left becomes 50, and 33 stays 33. Back in the
  // centre the picture keeps the width it has: the 75 isn't remembered.
  if (place === 'wide') return 100
  return place === 'center' ? width : Math.min(50, width)
}

/**
 * A wide picture has no sizes to choose from, and beside text Full is left out, which leaves
 * Small, Medium and Large.
 */
const sizesAt = (place: PicturePlace) =>
  place === 'wide'
    ? []
    : Object.entries(PICTURE_SIZES).filter(([name]) => name !== 'Full' || place === 'center')
