/*
 * Builds the blocks where a pay document is signed. paySignatures fixes the data, looks and
 * density once and hands back two functions: signed makes the columns for one signer, and
 * signatures sets such columns side by side in a closing group. A draft reason given to signed
 * puts a red warning where the picture would stand and leaves out the seal.
 */
import { printedName } from '../../letters/letter'
import { QUIET, SOFT } from '../../letters/signature-blocks'
import type { Look } from '../../papers/look'
import { type Block, mm } from '../../papers/paper'
import type { PayDocDraft } from '../pay-documents'
import type { PayDocInput } from './pay-doc-input'

const UNSIGNED: Record<PayDocDraft, string> = {
  approval: 'Unsigned draft. Not for use until its pay is approved.',
  deposits: 'Unsigned draft. Not for use until every deposit is recorded.',
}

/**
 * An empty caption counts as none: the column then opens with the company's name above the
 * signature, while a caption goes below the rule.
 */
interface Signing {
  /** in place of the company's name */
  caption?: string
  /** a picture */
  seal?: string
  draft?: PayDocDraft | false
}

/** Where a pay document is signed, and what stands there until it may be. */
export function paySignatures(
  { company, signers, images }: PayDocInput,
  { strong, capitals }: Record<'strong' | 'capitals', Partial<Look>>,
  isDense: boolean,
) {
  const side = mm(isDense ? 22 : 24)
  const isAlone = !signers.b.name

  /** A place to sign, with the picture of who signs; empty for a draft, which says so. */
  const signed = (which: 'a' | 'b', { caption = '', seal = '', draft = false }: Signing) => {
    const { name, role } = isAlone ? signers.a : signers[which]
    const picture = draft ? '' : images[which === 'a' ? 'sigA' : 'sigB']
    // With neither a picture nor a draft, the non-breaking space keeps a line with 9 mm below it,
    // as room to sign by hand.
    const space: Block = picture
      ? { kind: 'picture', source: picture, width: mm(40), height: mm(isDense ? 11.5 : 14), below: mm(1) }
      : {
          ...line(draft ? UNSIGNED[draft] : '\u00a0', { size: 7.4, weight: 600, ink: '#B4232A' }),
          below: draft ? mm(8) : mm(9),
        }
    const blocks: Block[] = [
      ...(caption ? [] : [{ ...line(`For ${printedName(company)}`), below: mm(1) }]),
      space,
      { kind: 'rule', ink: SOFT, thickness: 0.5, below: mm(1) },
      ...(caption ? [line(caption, capitals)] : []),
      ...(name ? [line(name, { ...strong, size: 8.8 })] : []),
      line(role || 'Authorised signatory', { size: 7.6, ink: QUIET }),
    ]
    const stamp: Block = { kind: 'picture', source: seal, width: side, height: side, opacity: 0.92 }
    // An array, so that callers can spread it: 58 mm for the signer, and 25 mm more only with a
    // seal and no draft.
    return [{ width: mm(58), blocks }, ...(seal && !draft ? [{ width: mm(25), blocks: [stamp] }] : [])]
  }

  const signatures = (...columns: ReturnType<typeof signed>): Block => ({
    kind: 'group',
    isClosing: true,
    above: mm(isDense ? 3 : 5),
    blocks: [{ kind: 'columns', gap: mm(9), stands: 'bottom', columns: [...columns, { blocks: [] }] }],
  })
  return { signed, signatures }
}

const line = (text: string, look: Partial<Look> = {}): Block => ({ kind: 'text', runs: [{ text }], look })
