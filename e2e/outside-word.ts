/*
 * Builds a small Word file in memory for tests of how foreign documents are shown. The parts are
 * written as plain text under their paths, then turned into bytes and zipped. Each link becomes a
 * paragraph in the body and an entry in the relations file, tied together by a shared id.
 */
import { strToU8, zipSync } from 'fflate'

const RELATIONS = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const WORD = 'http://schemas.openxmlformats.org/wordprocessingml/2006/main'
const DRAWING = 'http://schemas.openxmlformats.org/drawingml/2006/main'
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006'

interface OutsideWord {
  /** by what each one reads */
  links: Record<string, string>
  /** get into the document's styles in place of a colour */
  styles: string
  /** any other parts, by where they lie */
  parts?: Record<string, string>
}

/** A Word file as somebody writes it who means harm. */
export function outsideWord({ links, styles, parts }: OutsideWord) {
  // Both the body and the relations number the links by this one list: the first is `l0` in each.
  // Separate lists could send a text to another's target.
  const texts = Object.keys(links)
  // `styles` goes into the theme's colour value, so a double quote in it would end the attribute
  // and spoil the XML. `parts` comes last and replaces a part at the same path: a `word/theme.xml`
  // of `<` leaves a theme that can't be parsed.
  const files = {
    '[Content_Types].xml': `<Types xmlns="${PACKAGE}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    '_rels/.rels': relations([{ id: 'main', type: 'officeDocument', to: 'word/document.xml' }]),
    'word/document.xml': `<w:document xmlns:w="${WORD}" xmlns:r="${RELATIONS}"><w:body>${texts
      .map((text, at) => `<w:p><w:hyperlink r:id="l${at}"><w:r><w:t>${text}</w:t></w:r></w:hyperlink></w:p>`)
      .join('')}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/></w:sectPr></w:body></w:document>`,
    'word/_rels/document.xml.rels': relations([
      { id: 'theme', type: 'theme', to: 'theme.xml' },
      ...texts.map((text, at) => ({ id: `l${at}`, type: 'hyperlink', to: links[text], isOutside: true })),
    ]),
    'word/theme.xml': `<a:theme xmlns:a="${DRAWING}"><a:themeElements><a:clrScheme><a:dk1><a:srgbClr val="fff} ${styles} .x { --x: "/></a:dk1></a:clrScheme></a:themeElements></a:theme>`,
    ...parts,
  }
  return Buffer.from(
    zipSync(Object.fromEntries(Object.entries(files).map(([at, text]) => [at, strToU8(text)]))),
  )
}

interface Relation {
  id: string
  type: string
  to: string | undefined
  /**
   * Marks the target as an address outside the package; without it, a target is read as the path
   * of another part.
   */
  isOutside?: boolean
}

const relations = (all: Relation[]) =>
  `<Relationships xmlns="${PACKAGE}/relationships">${all
    .map(
      ({ id, type, to, isOutside }) =>
        `<Relationship Id="${id}" Type="${RELATIONS}/${type}" Target="${to}"${isOutside ? ' TargetMode="External"' : ''}/>`,
    )
    .join('')}</Relationships>`
