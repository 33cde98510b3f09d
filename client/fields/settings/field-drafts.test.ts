/*
 * Tests the draft functions without rendering anything: each case builds a draft from saved
 * fields, passes it through one or more functions and compares the result. The functions return
 * new drafts, so a case can go on using an earlier draft after deriving others from it. Orders are
 * compared as strings of ids, which keeps the expectations short.
 */
import { expect, test } from 'vitest'
import { BLANK_FIELD, type CustomFieldDef } from '../../../model/fields/custom-field'
import { FIELD_EXAMPLE_SETS, type FieldExampleSet } from './example-sets'
import {
  draftAfterSave,
  draftOf,
  fieldsFromExample,
  isChanged,
  movedToSection,
  newField,
  orderedFields,
  withChange,
  withChoices,
  withFieldBack,
  withFields,
  withoutField,
  withSection,
} from './field-drafts'

/**
 * The id doubles as the label, so a test can undo a rename by setting the label to the id. more is
 * spread last and can override even that.
 */
const saved = (id: string, more: Partial<CustomFieldDef> = {}): CustomFieldDef => ({
  ...BLANK_FIELD,
  id,
  label: id,
  ...more,
})
/**
 * The cast hides undefined, so a misspelt id shows up only when the set is used.
 */
const example = (id: string) => FIELD_EXAMPLE_SETS.find(set => set.id === id) as FieldExampleSet
const idsOf = (fields: { id: string }[]) => fields.map(({ id }) => id).join(' ')

test('a draft counts as changed only while it would save something else', () => {
  const draft = draftOf([saved('shift', { section: 'Work' }), saved('size')])
  // Sections come in the order the fields first name them, then the missing defaults: Work from
  // shift, then About.
  expect(draft.sections).toEqual(['Work', 'About'])
  // Only fields are compared, and an empty section holds none.
  expect(isChanged(withSection(draft, 'Family'))).toBe(false)
  const renamed = withChange(draft, 'size', { label: 'Uniform' })
  expect(isChanged(renamed)).toBe(true)
  expect(isChanged(withChange(renamed, 'size', { label: 'size' }))).toBe(false)
  // Saved, the order is shift, size; after the move it is size, shift, and size has another
  // section as well.
  expect(isChanged({ ...draft, fields: movedToSection(draft.fields, 'size', 'Work', 'shift') })).toBe(true)
})

test('an empty section is gone after a save; the order of the others stays', () => {
  const draft = withSection(withSection(draftOf([]), 'Empty'), 'Family')
  // Before the save the sections are About, Work, Empty, Family. Empty has no saved field and
  // isn't a default, so it alone goes.
  const { sections } = draftAfterSave(draft, [saved('phone', { section: 'Family' })])
  expect(sections).toEqual(['About', 'Work', 'Family'])
})

test('Undo brings back the archived field, and keeps what was done since', () => {
  const budget = saved('budget', { listed: true })
  const draft = draftOf([saved('area'), budget, saved('size')])
  const later = withChange(withoutField(draft, budget), 'area', { label: 'Preferred area' })
  // A saved field keeps its place when archived, here index 1, but gives up its place on the list.
  expect(later.fields[1]).toMatchObject({ archived: true, listed: false })
  const back = withFieldBack(later, budget, 1)
  expect(back.fields).toEqual([{ ...saved('area'), label: 'Preferred area' }, budget, saved('size')])

  const fresh = newField({ label: 'Locker' })
  const added = withFields(draft, [fresh])
  const removed = withoutField(added, fresh)
  // A fresh field is really removed, so bringing it back needs the place it had, 3.
  expect(idsOf(removed.fields)).toBe('area budget size')
  expect(withFieldBack(removed, fresh, 3).fields).toEqual(added.fields)
})

test('an example adds what is missing and lists no more than two fields', () => {
  const factory = example('factory')
  // "shift" matches the example's "Shift" despite the case, while the archived Line doesn't count
  // as in use and is offered again.
  const draft = draftOf([saved('s', { label: 'shift' }), saved('l', { label: 'Line', archived: true })])
  const added = fieldsFromExample(draft, factory)
  expect(added.map(({ label }) => label)).toEqual(['Line', 'Machine', 'Overtime eligible'])
  expect(fieldsFromExample(withFields(draft, added), factory)).toEqual([])

  const listed = draftOf([saved('source', { listed: true })])
  // source already holds one of the two places on the list, Preferred area takes the other, and
  // Budget arrives unlisted.
  const estate = fieldsFromExample(listed, example('realestate'))
  expect(estate.filter(field => field.listed).map(({ label }) => label)).toEqual(['Preferred area'])
})

// Row by row: c goes in front of b; without a target c follows b, the last in About; Family is
// empty, so a goes to the very end; in Work a follows d.
test.each([
  ['c', 'About', 'b', 'a c b d'],
  ['c', 'About', undefined, 'a b c d'],
  ['a', 'Family', undefined, 'b c d a'],
  ['a', 'Work', undefined, 'b c d a'],
])('%s, dragged into %s over %s, stands at %s', (id, section, before, order) => {
  const fields = [saved('a'), saved('b'), saved('c', { section: 'Work' }), saved('d', { section: 'Work' })]
  const moved = movedToSection(fields, id, section, before)
  expect(idsOf(moved)).toBe(order)
  expect(moved.find(field => field.id === id)?.section).toBe(section)
})

test('archived fields come last', () => {
  // old comes first in the input and still ends last. b precedes a there too, but About precedes
  // Work.
  const fields = [saved('old', { archived: true }), saved('b', { section: 'Work' }), saved('a')]
  expect(idsOf(orderedFields({ fields, sections: ['About', 'Work'] }))).toBe('a b old')
})

test('choices are added one by one or pasted together, each once', () => {
  // A repeat is dropped silently as long as something else was added; the error is for text that
  // adds nothing.
  expect(withChoices([], 'Red, Green, Blue\nred')).toEqual({ options: ['Red', 'Green', 'Blue'], error: '' })
  expect(withChoices(['Green'], ' green ')).toEqual({
    options: ['Green'],
    error: '"green" is already a choice.',
  })
  // 48 and 3 make 51, so the whole paste is refused and no options come back, not even the two
  // that would fit. 48 and 2 make exactly 50, which is allowed.
  const many = Array.from({ length: 48 }, (_, n) => `Choice ${n}`)
  expect(withChoices(many, 'a,b,c')).toEqual({ error: 'Up to 50 choices.' })
  expect(withChoices(many, 'a,b').options).toHaveLength(50)
})
