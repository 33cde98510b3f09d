/*
 * Hands the kernel what the company book consists of: its methods, kinds of records, jobs and the
 * news it listens to. The parts meet here: 'signing.ended' leads to hearOfSignatures, which may
 * queue signInInk, one of the jobs listed.
 */
import type { Module } from '../kernel/module'
import { BOOK_RECORDS } from './book/records'
import { beginSettings } from './book/settings'
import { notePaidUp } from './book/share-money'
import { takeEffect } from './decisions/apply-decisions'
import { undo } from './decisions/undo'
import { methods } from './methods'
import { hearOfSignatures, signInInk } from './minutes/hear-of-signatures'
import { Papers } from './papers/papers'
import { PaperNumbers } from './papers/references'
import { companyBookBefore } from './sample'
import { skills } from './skills'

export const secretarial: Module = {
  name: 'secretarial',
  methods,
  kinds: [...BOOK_RECORDS, PaperNumbers, Papers],
  begin: beginSettings,
  jobs: [signInInk, takeEffect],
  undo,
  skills,
  sample: [companyBookBefore],
  on: { 'signing.ended': hearOfSignatures, 'shares.paid': notePaidUp },
}
