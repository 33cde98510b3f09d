/*
 * Lists the facts about one document and the records it is linked to. Fixed rows and the
 * document's own fields go into one array in display order, and rows without a value are dropped
 * just before drawing. Linked records become buttons where a page exists and the reader may open
 * it, and plain labels otherwise.
 */
import { shortDate } from '../../../../model/dates'
import type { DocumentDetail, DocumentLink } from '../../../../model/documents/hub'
import { DOCUMENT_ACCESS_LABELS } from '../../../../model/documents/hub'
import { recordPage } from '../../../../model/money/papers'
import { joinNames } from '../../../../model/names'
import { upperFirst } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { fileSizeText } from '../../../core/sizes'
import { DetailList, type DetailRow } from '../../../ui/form/detail-list'
import { ValidityBadge } from '../validity-badge'

export function DocumentDetails({ document }: { document: DocumentDetail }) {
  const { issued, expires, fields, summary, keepYears, at, by, file, links } = document
  // Rows may be empty here, which spares a condition on each: an empty expires or summary is falsy
  // and gets filtered out below. Keep has a value either way, with 7 giving “7 years” and 0 giving
  // “For good”.
  const rows: DetailRow[] = [
    ['Who can see it', whoSees(document)],
    ['Document date', shortDate(issued)],
    ['Expires', expires && <ValidityBadge {...document} />],
    ...Object.entries(fields).map(([name, value]): DetailRow => [fieldLabel(name), value]),
    ['About', summary],
    ['Keep', keepYears ? `${keepYears} years` : 'For good'],
    [
      'Added',
      `${shortDate(at)} by ${by || 'VexoKX'}${file ? ` · ${file.name}, ${fileSizeText(file.size)}` : ''}`,
    ],
  ]
  return (
    <>
      <DetailList rows={rows.filter(([, value]) => value)} />
      {links.length > 0 && (
        <section>
          <h3 className="mb-2 font-medium text-sm">Linked to</h3>
          <ul className="flex flex-wrap gap-2">
            {links.map(link => (
              <li key={link.kind + link.ref}>
                <LinkedRecord {...link} />
              </li>
            ))}
          </ul>
        </section>
      )}
    </>
  )
}

/**
 * Documents of the hub module have an access level of their own; for others the answer points to
 * the section they come from. With one extra person, the result is that text followed by “, plus”
 * and the name.
 */
function whoSees({ module, moduleLabel, access, sharedWith }: DocumentDetail) {
  const among = module === 'hub' ? DOCUMENT_ACCESS_LABELS[access] : `As in ${moduleLabel}`
  return sharedWith.length ? `${among}, plus ${joinNames(sharedWith)}` : among
}

/** Opens the record where somebody may see it. */
function LinkedRecord({ kind, ref, label }: DocumentLink) {
  const { go, allows } = useApp()
  const to = recordPage({ kind, ref })
  const look = 'rounded-full bg-surface px-3 py-1 text-compact'
  // Without a page or permission the label remains readable but can't be clicked. The ref stands
  // in when the label is empty.
  if (!to || !allows(to.page)) return <span className={look}>{label || ref}</span>
  return (
    <button type="button" className={`${look} hover:bg-hover`} onClick={() => go(to.page, to.params)}>
      {label || ref}
    </button>
  )
}

/** "invoice_no" reads "Invoice no". */
const fieldLabel = (name: string) => upperFirst(name.replaceAll(/[_-]+/g, ' ').trim())
