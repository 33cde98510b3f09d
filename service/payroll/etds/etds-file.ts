import { strToU8, zipSync } from 'fflate'
import { safeFileName } from '../../../model/file-names'
import { PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import type { StoredLine } from '../months/month-records'

const HEADS = Object.keys(PAY_HEADS) as PayHead[]
export const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/** What the tax office's website takes for one person and one month: its heading row and theirs, and no other. */
export function etdsFile(
  line: Pick<StoredLine, 'name' | 'month' | 'a' | 'total' | 'tax' | 'cm'>,
  tin: string,
) {
  return {
    name: safeFileName(`eTDS ${line.month} ${line.name}.xlsx`),
    bytes: workbook([
      [
        'Name',
        'TIN',
        ...HEADS.map(head => PAY_HEADS[head].etds),
        'Total',
        'Amount of Tax deducted',
        'Comments',
      ],
      [line.name, tin, ...HEADS.map(head => line.a[head]), line.total, line.tax, line.cm],
    ]),
  }
}

type Cell = string | number

/** One sheet of texts and numbers. */
function workbook(rows: Cell[][]) {
  const sheet = rows
    .map((cells, row) => {
      const drawn = cells.map((value, column) => cellAt(`${columnName(column)}${row + 1}`, value))
      return `<row r="${row + 1}">${drawn.join('')}</row>`
    })
    .join('')
  const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
  const links = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  const packaged = 'http://schemas.openxmlformats.org/package/2006'
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml'
  const files = {
    '[Content_Types].xml': `<Types xmlns="${packaged}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${type}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${type}.worksheet+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${packaged}/relationships"><Relationship Id="r1" Type="${links}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${links}"><sheets><sheet name="Salary" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': `<Relationships xmlns="${packaged}/relationships"><Relationship Id="r1" Type="${links}/worksheet" Target="worksheets/sheet1.xml"/></Relationships>`,
    'xl/worksheets/sheet1.xml': `<worksheet xmlns="${main}"><sheetData>${sheet}</sheetData></worksheet>`,
  }
  return zipSync(
    Object.fromEntries(
      Object.entries(files).map(([name, text]) => [
        name,
        strToU8(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>${text}`),
      ]),
    ),
  )
}

const cellAt = (place: string, value: Cell) =>
  typeof value === 'number'
    ? `<c r="${place}"><v>${value}</v></c>`
    : `<c r="${place}" t="inlineStr"><is><t>${escaped(value)}</t></is></c>`

const columnName = (at: number): string =>
  (at >= 26 ? columnName(Math.floor(at / 26) - 1) : '') + String.fromCharCode(65 + (at % 26))

const escaped = (text: string) =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: a file that holds one doesn't open
    .replaceAll(/[\u0000-\u0008\u000b\u000c\u000e-\u001f]/g, '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
