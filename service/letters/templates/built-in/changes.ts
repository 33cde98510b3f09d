/*
 * Holds the wording and the questions of three letters that tell somebody about a change in their
 * job: a promotion, a pay rise or a transfer. In each one, wording turns the text into a document
 * where a name in braces becomes a field, and asks lists the details that whoever issues the
 * letter fills in. The list is plain data. SHELVES sets byAdmins on its shelf, so templateReader
 * lets only letter admins issue these letters.
 */
import { askDate, askLong, askMoney, askText, type BuiltInLetter, toThem } from './built-in'
import { wording } from './wording'

/**
 * A name in braces needs a matching ask or an entry in LETTER_FIELDS, because typedDetails only
 * adds absent asks when a company saves its own wording. The letter's key is also the id under
 * which a company's changes are stored. After a rename, a stored wording would show up as a letter
 * of the company's own beside the unchanged built-in one.
 */
export const changes: BuiltInLetter[] = [
  {
    key: 'promotion',
    name: 'Promotion',
    descr: 'A new position, and the salary that comes with it',
    code: 'PRO',
    subject: 'Promotion to {newPosition}',
    body: wording(
      'Dear {name},',
      'Congratulations. In recognition of your work as {designation}, {legalName} promotes you to **{newPosition}** from {effective}.',
      'Your gross salary will be **{newSalary}** a month from that day.',
      'In your new position you will {duties}',
      'All other terms of your employment stay as they are until we write to you about them. We wish you every success.',
    ),
    asks: [
      askText('newPosition', 'New position'),
      askDate('effective', 'From'),
      askMoney('newSalary', 'New gross salary a month', { optional: true }),
      askLong('duties', 'New duties', {
        optional: true,
        hint: 'Goes on from “In your new position you will”',
      }),
    ],
    opts: toThem({ ack: true }),
  },
  {
    key: 'increment',
    name: 'Salary increment',
    descr: 'Tells somebody their new salary',
    code: 'INC',
    subject: 'Revision of your salary',
    body: wording(
      'Dear {name},',
      'We are pleased to tell you that your gross salary will be **{newSalary}** a month from {effective}.',
      'This is an increase of {increase} a month, and our thanks for your work in the past year.',
      'All other terms of your employment stay as they are. Please treat this letter as confidential.',
    ),
    asks: [
      askMoney('newSalary', 'New gross salary a month'),
      askMoney('increase', 'Increase a month', { optional: true }),
      askDate('effective', 'From'),
    ],
    opts: toThem({ ack: true }),
  },
  {
    key: 'transfer',
    name: 'Transfer',
    descr: 'A move to another office, unit or team',
    code: 'TRF',
    subject: 'Transfer to {newPlace}',
    body: wording(
      'Dear {name},',
      'You are transferred to **{newPlace}** from {effective}. There you will report to {newManager}.',
      'Your position, pay and length of service stay as they are.',
      'For the move, the company provides: {support}',
      'Please hand over your present work to {handOver} before that day.',
    ),
    asks: [
      askText('newPlace', 'New office, unit or team'),
      askDate('effective', 'From'),
      askText('newManager', 'Reports to'),
      askLong('support', 'Help with the move', { optional: true }),
      askText('handOver', 'Who takes over their present work', { def: 'your manager' }),
    ],
    opts: toThem({ ack: true }),
  },
]
