/*
 * Tests rich documents from three sides: the HTML they are shown as, the plain text they convert
 * to and from, and the check that decides whether they can be kept. The small builders at the top
 * make the nodes, and `doc` wraps them into a document. Several cases hold hostile or unknown
 * input, which rendering drops piece by piece while the check refuses the whole document.
 */
import { expect, test } from 'vitest'
import { checkRichDoc } from './check-rich-doc'
import type { RichDoc, RichMark, RichNode } from './rich-doc'
import { richDocToHtml, textToHtml } from './rich-doc-html'
import { richDocToText, textToRichDoc } from './rich-doc-text'

const doc = (...content: RichNode[]): RichDoc => ({ type: 'doc', content })
/**
 * `attrs` and `content` are filled in even when empty, which the check accepts as well.
 */
const node = (type: string, attrs: RichNode['attrs'] = {}, ...content: RichNode[]) => ({
  type,
  attrs,
  content,
})
const text = (text: string, ...marks: RichMark[]) => ({ type: 'text', text, marks })
const link = (href: string) => ({ type: 'link', attrs: { href } })
const line = (...content: RichNode[]) => node('paragraph', {}, ...content)
/**
 * A valid source comes first, so that a test can replace it through `attrs`.
 */
const picture = (attrs: object) => node('image', { src: 'data:image/png;base64,aGk=', ...attrs })

// Each case is one block in a document, with its exact HTML. An unknown mark or a refused link
// keeps its words, but an unknown block vanishes with everything in it.
test.each([
  ['an empty paragraph', line(), '<p><br></p>'],
  ['an empty heading', node('heading', { level: 1 }), '<h2 class="rd-h1"></h2>'],
  ['a heading of no known level', node('heading', { level: 4 }), '<h3 class="rd-h2"></h3>'],
  ['alignment', node('paragraph', { textAlign: 'center' }), '<p style="text-align:center"><br></p>'],
  ['an alignment nobody knows', node('paragraph', { textAlign: 'left;color:red' }), '<p><br></p>'],
  [
    'a list from 1',
    node('orderedList', { start: 1 }, node('listItem', {}, line(text('a')))),
    '<ol><li><p>a</p></li></ol>',
  ],
  ['a list from 3', node('orderedList', { start: 3 }), '<ol start="3"></ol>'],
  [
    'ticks',
    node('taskList', {}, node('taskItem', { checked: true }, line(text('a'))), node('taskItem')),
    '<ul class="rd-tasks"><li class="rd-on"><span class="rd-box" aria-hidden="true"></span><div><p>a</p></div></li>' +
      '<li class=""><span class="rd-box" aria-hidden="true"></span><div></div></li></ul>',
  ],
  [
    'a table',
    node(
      'table',
      {},
      node('tableRow', {}, node('tableHeader', { colspan: 2, rowspan: 1 }), node('tableCell')),
    ),
    '<div class="rd-table"><table><tbody><tr><th colspan="2"></th><td></td></tr></tbody></table></div>',
  ],
  [
    'code',
    node('codeBlock', { language: 'js' }, text('a <\nb', { type: 'bold' })),
    '<pre><code>a &lt;\nb</code></pre>',
  ],
  [
    'marks, the first innermost',
    line(text('a', { type: 'bold' }, { type: 'italic' }, { type: 'glow' })),
    '<p><em><strong>a</strong></em></p>',
  ],
  [
    'a link',
    line(text('a', link('HTTPS://a.test/?b="c"&d'))),
    '<p><a href="HTTPS://a.test/?b=&quot;c&quot;&amp;d" target="_blank" rel="noopener noreferrer nofollow">a</a></p>',
  ],
  [
    'a link to a script',
    line(text('a', link('javascript:alert(1)'), { type: 'bold' })),
    '<p><strong>a</strong></p>',
  ],
  [
    'Bangla among other words',
    line(text('<Lunch> দুপুরের খাবার.')),
    '<p>&lt;Lunch&gt; <span lang="bn">দুপুরের খাবার.</span></p>',
  ],
  ['a link within the app', line(text('a', link('/pay'))), '<p>a</p>'],
  ['what a newer build wrote', node('poll', {}, line(text('a'))), ''],
  ['a text among blocks', text('a'), ''],
])('%s is shown safely', (_, block, html) => expect(richDocToHtml(doc(block))).toBe(html))

// A picture floats only at the left or right and up to 50 percent, so 66 doesn't. `wide` overrides
// the width, and 40 isn't among the offered widths, so it becomes 100.
test.each([
  [{ align: 'left', width: 50 }, 'rd-left rd-float', '50%'],
  [{ align: 'left', width: 66 }, 'rd-left', '66%'],
  [{ align: 'wide', width: 33 }, 'rd-wide', '100%'],
  [{ width: 40 }, 'rd-center', '100%'],
])('a picture of %j', (attrs, classes, width) =>
  expect(richDocToHtml(doc(picture({ ...attrs, alt: '"<i>"' })))).toBe(
    `<figure class="rd-img ${classes}" style="--w:${width}"><img src="data:image/png;base64,aGk=" alt="&quot;&lt;i&gt;&quot;" loading="lazy"></figure>`,
  ),
)

// The pattern must match the whole source: SVG isn't among its types, and a line break or a quote
// falls outside the base64 letters.
test.each([
  'https://a.test/a.png',
  'data:image/svg+xml;base64,aGk=',
  'data:image/png;base64,aG\nk=',
  'data:image/png;base64,aGk="onerror="alert(1)',
  '',
  undefined,
])('a picture from %j is neither shown nor kept', src => {
  expect(richDocToHtml(doc(picture({ src })))).toBe('')
  expect(checkRichDoc(doc(picture({ src })))).toContain("can't be kept")
})

test('as plain text, each paragraph, heading and row of a table is a block', () => {
  const cell = (words: string) => node('tableCell', {}, line(text(words)))
  const table = node('table', {}, node('tableRow', {}, cell('Name'), cell('Role')))
  // The spaces at the ends are trimmed, while the empty paragraph and the picture yield no block
  // at all.
  const rich = doc(line(text(' a'), node('hardBreak'), text('b ')), line(), picture({}), table)
  // A table row is one block, and its cells are joined with nothing between them.
  expect(richDocToText(rich)).toBe('a\nb\n\nNameRole')
  expect([richDocToText(null), richDocToHtml(undefined)]).toEqual(['', ''])
})

test('a plain text becomes paragraphs with their line breaks', () => {
  // An empty text still gets one paragraph, here without a `content` field.
  expect(textToRichDoc('').content).toEqual([{ type: 'paragraph' }])
  // Three line breaks in a row part paragraphs just as two do, and trimming removes the carriage
  // return.
  expect(richDocToHtml(textToRichDoc('a\nb\n\n\nc\r'))).toBe('<p>a<br>b</p><p>c</p>')
  expect(checkRichDoc(textToRichDoc('a\nb\n\nc'))).toBeUndefined()
  // A line holding a space keeps the breaks around it from counting as an empty line, so `a` and
  // `b` share a paragraph. The piece that is only a space is dropped.
  expect(textToHtml('a <\n \nb\n\n \n\nc')).toBe('<p>a &lt;<br> <br>b</p><p>c</p>')
})

// `tableRow` is a known node but not allowed directly in a document. `constructor` is refused
// because the rules are asked for own properties only; a plain lookup would find the inherited
// one.
test.each([
  ['nothing', null],
  ['a node that nothing knows', doc(node('iframe'))],
  ['a node where it has no place', doc(node('tableRow'))],
  ['an attribute that nothing knows', doc(node('paragraph', { onclick: 'alert(1)' }))],
  ['an attribute that every object has', doc(node('paragraph', { constructor: 'x' }))],
  ['a field that nothing knows', doc({ ...line(), html: '<b>' } as RichNode)],
  [
    'a class on a link',
    doc(line(text('a', { type: 'link', attrs: { href: 'https://a.test', class: 'x' } }))),
  ],
  ['a link to a script', doc(line(text('a', link('javascript:alert(1)'))))],
  ['a mark that nothing knows', doc(line(text('a', { type: 'glow' })))],
  ['a text that no editor opens', doc(line(text('')))],
  ['a text nested without end', doc(nested(100_000))],
])('%s is refused', (_, value) => expect(checkRichDoc(value)).toContain("can't be kept"))

/**
 * Built in a loop, since recursion this deep could overflow the stack. The check gives up after 60
 * levels, before the steps that walk the whole document.
 */
function nested(times: number) {
  let inner = line()
  for (let at = 0; at < times; at++) inner = node('blockquote', {}, inner)
  return inner
}

test('pictures and texts beyond what a record can hold are refused', () => {
  // Eight of these make about 5.2 million characters, under the limit of 6 million; ten make 6.5
  // million.
  const large = picture({ src: `data:image/png;base64,${'A'.repeat(650_000)}` })
  expect(checkRichDoc(doc(...Array(8).fill(large)))).toBeUndefined()
  expect(checkRichDoc(doc(...Array(10).fill(large)))).toContain('too large')
  // 5,000 letters a paragraph: a hundred reach exactly 500,000, which is still allowed, and one
  // more goes over. Both stay far below the size limit, so it is the length that is tested.
  const page = line(text('word '.repeat(1000)))
  expect(checkRichDoc(doc(...Array(100).fill(page)))).toBeUndefined()
  expect(checkRichDoc(doc(...Array(101).fill(page)))).toContain('too long')
})
