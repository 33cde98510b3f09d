/*
 * Sample data that saves four custom fields for people, then fills in the first three for each
 * active sewing operator. The save has to come first, as the ids it returns are the keys of the
 * values.
 */
import { BLANK_FIELD, type CustomFieldDef } from '../../model/fields/custom-field'
import type { SampleStep } from '../kernel/sample'

const HEAD_OF_PEOPLE = 'farhana@padma.example'
const DECIDED = '2026-06-03T05:00:00Z'

const IN_WORK = { ...BLANK_FIELD, section: 'Work' }
const FIELDS: CustomFieldDef[] = [
  { ...IN_WORK, label: 'Shift', type: 'select', options: ['Morning', 'Evening', 'Night'], required: true },
  { ...IN_WORK, label: 'Machine', help: 'The machine they run most days.' },
  { ...IN_WORK, label: 'Skills', type: 'multi', options: ['Cutting', 'Sewing', 'Finishing', 'Packing'] },
  { ...BLANK_FIELD, label: 'Uniform size', type: 'select', options: ['S', 'M', 'L', 'XL'] },
]

export const sample: SampleStep[] = [
  {
    key: 'fields',
    async run({ call }) {
      const { defs } = await call(HEAD_OF_PEOPLE, DECIDED, 'fields.save', 'person', FIELDS)
      // Taken by place, so Shift, Machine and Skills have to stay the first three in FIELDS.
      const [shift = '', machine = '', skills = ''] = defs.map(({ id }) => id)
      const operators = (await call(HEAD_OF_PEOPLE, DECIDED, 'people.dir')).filter(
        ({ jobTitle, status }) => jobTitle === 'Sewing operator' && status === 'Active',
      )
      // Index 3, 7, 11 and so on work evenings, the others mornings. Machine numbers start at 1.
      for (const [index, { id }] of operators.entries())
        await call(HEAD_OF_PEOPLE, DECIDED, 'fields.set', 'person', id, {
          [shift]: index % 4 === 3 ? 'Evening' : 'Morning',
          [machine]: `Juki DDL-8700, no. ${index + 1}`,
          [skills]: ['Sewing'],
        })
    },
  },
]
