/*
 * Describes the types a custom field can have, each with the label, example, icon and tone to show
 * for it. The list gives the order for display, and a second table built from it finds a type by
 * its key, so a type is described in one place.
 */
import {
  AlignLeft,
  AtSign,
  Banknote,
  CalendarDays,
  ChevronsUpDown,
  Hash,
  Link2,
  ListChecks,
  type LucideIcon,
  Phone,
  ToggleLeft,
  Type,
} from 'lucide-react'
import type { FieldTypeKey } from '../../model/fields/custom-field'
import type { Tone } from '../ui/tones'

interface FieldType {
  /**
   * Serves as the key of the lookup table, so it must be unique in the list: with a duplicate, the
   * later entry would win there.
   */
  t: FieldTypeKey
  label: string
  /** a typical name, a colon and a value */
  example: string
  /**
   * The component itself, not a rendered element, so whoever shows it sets size and class.
   */
  icon: LucideIcon
  tone: Tone
}

/** In the order in which they are offered. */
export const FIELD_TYPES: FieldType[] = [
  { t: 'text', label: 'Short text', example: 'Machine: Juki DDL-8700', icon: Type, tone: 'neutral' },
  {
    t: 'select',
    label: 'Dropdown',
    example: 'Shift: Morning / Evening',
    icon: ChevronsUpDown,
    tone: 'violet',
  },
  { t: 'multi', label: 'Multi-select', example: 'Skills: Cutting, Sewing', icon: ListChecks, tone: 'violet' },
  { t: 'number', label: 'Number', example: 'Flat size: 1,450 sq ft', icon: Hash, tone: 'info' },
  { t: 'money', label: 'Money ৳', example: 'Budget: ৳ 85,00,000', icon: Banknote, tone: 'good' },
  { t: 'date', label: 'Date', example: 'Joined the line: 3 Nov', icon: CalendarDays, tone: 'warn' },
  { t: 'bool', label: 'Yes / no', example: 'Overtime eligible: Yes', icon: ToggleLeft, tone: 'good' },
  { t: 'phone', label: 'Phone', example: 'Guardian phone: 01712-345678', icon: Phone, tone: 'info' },
  { t: 'email', label: 'Email', example: 'Office email: office@shop.example', icon: AtSign, tone: 'info' },
  { t: 'link', label: 'Link', example: 'Facebook page: facebook.com/yourshop', icon: Link2, tone: 'rose' },
  {
    t: 'longtext',
    label: 'Long text',
    example: 'Notes: Calls after 5 pm only',
    icon: AlignLeft,
    tone: 'neutral',
  },
]

/**
 * `Object.fromEntries` loses the exact keys, hence the cast. The compiler doesn't check that the
 * list is complete: a new `FieldTypeKey` without an entry above would give undefined here,
 * although the type promises a value.
 */
export const FIELD_TYPES_BY_KEY = Object.fromEntries(FIELD_TYPES.map(type => [type.t, type])) as Record<
  FieldTypeKey,
  FieldType
>
