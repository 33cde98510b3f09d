/*
 * Holds ready-made sets of fields for different kinds of business, as plain data. The page offers
 * the sets whose entity matches the open tab and previews each with labelsOf. When one is taken,
 * fieldsFromExample compares its labels with those in use and turns the remaining entries into
 * fresh draft fields, so an entry here needs neither an id nor a value for each property.
 */
import {
  Factory,
  GraduationCap,
  House,
  type LucideIcon,
  ShoppingBag,
  Stethoscope,
  Target,
} from 'lucide-react'
import type { CustomFieldDef, FieldEntity } from '../../../model/fields/custom-field'

export interface FieldExampleSet {
  /**
   * Has to be unique: the menu uses it as the React key, and the tests find a set by it.
   */
  id: string
  name: string
  /**
   * The component itself, not an element; the menu renders it as a tag with its own class.
   */
  icon: LucideIcon
  entity: FieldEntity
  /**
   * label, type and section must be given. The optional three may be left out because newField
   * spreads the entry over BLANK_FIELD, which fills the gaps. listed is just a wish:
   * fieldsFromExample turns it off when the list has no place left.
   */
  fields: (Pick<CustomFieldDef, 'label' | 'type' | 'section'> &
    Partial<Pick<CustomFieldDef, 'options' | 'help' | 'listed'>>)[]
}

/**
 * The factory and clinic sets share this one array, and fields made from them point to it too, as
 * the spread in newField is shallow. Choices must therefore be changed by building a new array, as
 * withChoices does, never in place.
 */
const SHIFTS = ['Morning', 'Evening', 'Night']
/**
 * year runs from 0 to 9, so the generated names go from Class 1 to Class 10. With the three before
 * them that makes 13 choices, well within the limit on options.
 */
const CLASSES = ['Play', 'Nursery', 'KG', ...Array.from({ length: 10 }, (_, year) => `Class ${year + 1}`)]

/** Ready-made fields to start from. */
export const FIELD_EXAMPLE_SETS: FieldExampleSet[] = [
  {
    id: 'factory',
    name: 'Factory',
    icon: Factory,
    entity: 'person',
    fields: [
      {
        label: 'Line',
        type: 'select',
        options: ['Line 1', 'Line 2', 'Line 3', 'Line 4'],
        section: 'Work',
      },
      { label: 'Shift', type: 'select', options: SHIFTS, section: 'Work' },
      { label: 'Machine', type: 'text', section: 'Work', help: 'The machine they run most days.' },
      { label: 'Overtime eligible', type: 'bool', section: 'Work' },
    ],
  },
  {
    id: 'sales',
    name: 'Sales team',
    icon: Target,
    entity: 'person',
    fields: [
      { label: 'Territory', type: 'text', section: 'Work', help: 'The area they cover.' },
      { label: 'Monthly target', type: 'money', section: 'Work' },
      {
        label: 'Vehicle',
        type: 'select',
        options: ['Motorbike', 'Bicycle', 'Car', 'None'],
        section: 'Work',
      },
    ],
  },
  {
    id: 'school',
    name: 'School',
    icon: GraduationCap,
    entity: 'person',
    fields: [
      { label: 'Class', type: 'select', options: CLASSES, section: 'About' },
      { label: 'Section', type: 'select', options: ['A', 'B', 'C'], section: 'About' },
      { label: 'Guardian phone', type: 'phone', section: 'About' },
    ],
  },
  {
    id: 'clinic',
    name: 'Clinic',
    icon: Stethoscope,
    entity: 'person',
    fields: [
      {
        label: 'Department',
        type: 'select',
        options: [
          'Medicine',
          'Surgery',
          'Gynae and obstetrics',
          'Paediatrics',
          'Emergency',
          'Lab',
          'Pharmacy',
        ],
        section: 'Work',
      },
      { label: 'Shift', type: 'select', options: SHIFTS, section: 'Work' },
      { label: 'Registration number', type: 'text', section: 'Work', help: 'Doctors and dentists only.' },
    ],
  },
  {
    id: 'realestate',
    name: 'Real estate leads',
    icon: House,
    entity: 'lead',
    fields: [
      {
        label: 'Preferred area',
        type: 'select',
        options: ['Area 1', 'Area 2', 'Area 3'],
        section: 'Requirement',
        listed: true,
        help: 'Rename these to the areas you sell in.',
      },
      { label: 'Budget', type: 'money', section: 'Requirement', listed: true },
      { label: 'Flat size', type: 'number', section: 'Requirement', help: 'In square feet.' },
      {
        label: 'Ready or under construction',
        type: 'select',
        options: ['Ready', 'Under construction', 'Either'],
        section: 'Requirement',
      },
    ],
  },
  {
    id: 'ecom',
    name: 'E-commerce leads',
    icon: ShoppingBag,
    entity: 'lead',
    fields: [
      { label: 'Facebook page', type: 'link', section: 'Business' },
      { label: 'Monthly orders', type: 'number', section: 'Business', listed: true },
      {
        label: 'Courier used',
        type: 'multi',
        options: ['Courier A', 'Courier B', 'Courier C', 'Own delivery'],
        section: 'Business',
        listed: true,
        help: 'Rename these to the couriers your leads use.',
      },
    ],
  },
]

/**
 * Names all the fields of a set in their order, e.g. "Line · Shift · Machine · Overtime eligible"
 * for the factory. Labels already in use are named too, although taking the example skips them.
 */
export const labelsOf = ({ fields }: FieldExampleSet) => fields.map(({ label }) => label).join(' · ')
