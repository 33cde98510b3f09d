/*
 * Shows the current letterhead as a thumbnail with a sentence about it, and opens the editor.
 * Everything displayed comes from `audience`, so a change appears here once the parent, told
 * through `onSaved`, passes a new one. Without `canBrand` the edit button is missing and the one
 * over the thumbnail is disabled, which leaves no way to open the editor.
 */
import { useMemo, useState } from 'react'
import type { LetterAudience, LetterLibrary } from '../../../../model/letters/letter'
import type { Letterhead, LetterheadDesign } from '../../../../model/letters/letterhead'
import { letterheadPreviewPage } from '../../../../model/letters/letterhead-preview-page'
import { ActionButton } from '../../../ui/form/action-button'
import { PaperPages } from '../../../ui/paper/paper-pages'
import { SettingsBlock } from '../settings/settings-block'
import { LetterheadSettings } from './letterhead-settings'

interface LetterheadSummaryProps {
  library: LetterLibrary
  audience: LetterAudience
  onSaved(letterhead: Letterhead): void
  firstLine?: string
}

/** How the company's papers look, and the way to change it. */
export function LetterheadSummary({
  library,
  audience,
  onSaved,
  firstLine = 'On every letter, pay slip and certificate.',
}: LetterheadSummaryProps) {
  // The editor is mounted only while open, so each opening starts from the current `audience` and
  // a cancelled design is forgotten.
  const [isOpen, setOpen] = useState(false)
  const { letterhead, company, canBrand } = audience
  // Built again only when the letterhead or the company changes, so opening the editor doesn't
  // redo it.
  const paper = useMemo(() => letterheadPreviewPage(letterhead, company), [letterhead, company])
  const open = () => setOpen(true)
  return (
    <>
      <SettingsBlock
        title="Letterhead"
        text={`${firstLine} ${summaryOf(letterhead)}`}
        picture={
          <div className="relative w-[60px] shrink-0 overflow-hidden rounded-sm border border-line">
            <div inert>
              <PaperPages paper={paper} />
            </div>
            <button
              type="button"
              aria-label="Edit the letterhead"
              disabled={!canBrand}
              onClick={open}
              className="no-hit -outline-offset-2 absolute inset-0"
            />
          </div>
        }
        action={canBrand && <ActionButton onClick={open}>Edit</ActionButton>}
      />
      {isOpen && (
        <LetterheadSettings
          library={library}
          audience={audience}
          onClose={() => setOpen(false)}
          onSaved={onSaved}
        />
      )}
    </>
  )
}

/**
 * The words for use inside a sentence. As a `Record` over the layouts, it won't compile if one has
 * no word.
 */
const HEADERS: Record<LetterheadDesign['layout'], string> = {
  classic: 'classic',
  centered: 'centred',
  banner: 'band',
}
const FOOTERS: Record<LetterheadDesign['footer'], string> = {
  bar: 'colour bar',
  line: 'fine line',
  plain: 'plain',
}

/**
 * With no design stored, a designed part counts as 'classic' or 'bar'. An uploaded header and no
 * design gives "Header: your picture. Footer: colour bar."
 */
function summaryOf({ use, design }: Letterhead) {
  if (!design && use.header === 'design' && use.footer === 'design')
    return 'Made from your logo and company details until you design it.'
  const header = use.header === 'upload' ? 'your picture' : HEADERS[design?.layout ?? 'classic']
  const footer = use.footer === 'upload' ? 'your picture' : FOOTERS[design?.footer ?? 'bar']
  return `Header: ${header}. Footer: ${footer}.`
}
