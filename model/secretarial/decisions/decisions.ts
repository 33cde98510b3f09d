/*
 * Gathers the decision specs into one ordered catalogue and finds them by key. Papers start from
 * items that carry just a key; withDecisionSpecs joins each to its spec before anything is
 * written.
 */
import type { DecisionItem } from '../book'
import type { DecisionSpec } from '../decision'
import { adoptAccounts, approveAccounts, declareDividend } from './accounts'
import { allotShares } from './allotment'
import { appointDirector } from './appoint-director'
import { appointAuditor, electAuditor } from './auditor'
import { authorise } from './authority'
import { createCharge, satisfyCharge } from './borrowing'
import { changeBankSignatories } from './change-signatories'
import { changeArticles, changeName, increaseCapital } from './constitution'
import { discloseInterest } from './director-interest'
import { directorLeaves } from './director-leaves'
import { adoptSeal, approveDocument } from './documents'
import { electDirectors } from './elect-directors'
import { appointManagingDirector, appointSecretary, electChairman } from './officers'
import { openBankAccount } from './open-bank-account'
import { ownBoardResolution, ownGeneralResolution } from './own-resolution'
import { moveRegisteredOffice } from './registered-office'
import { approveTransfer } from './share-transfer'

/** All that the company can decide here, in the order in which it is offered. */
export const DECISIONS: DecisionSpec[] = [
  openBankAccount,
  changeBankSignatories,
  authorise,
  appointDirector,
  directorLeaves,
  appointManagingDirector,
  electChairman,
  appointSecretary,
  allotShares,
  approveTransfer,
  createCharge,
  satisfyCharge,
  moveRegisteredOffice,
  appointAuditor,
  approveAccounts,
  discloseInterest,
  approveDocument,
  adoptSeal,
  ownBoardResolution,

  adoptAccounts,
  declareDividend,
  electDirectors,
  electAuditor,
  increaseCapital,
  changeName,
  changeArticles,
  ownGeneralResolution,
]

/**
 * Built once when the module loads. Keys must be unique: with a duplicate the later spec would win
 * here, while both stayed in the list.
 */
const BY_KEY = new Map(DECISIONS.map(spec => [spec.key, spec]))

/**
 * Gives undefined for an unknown key, which callers have to handle.
 */
export const decisionSpecOf = (key: string) => BY_KEY.get(key)

/** Items with their entries; what the catalogue doesn't know any more stands in no paper. */
export const withDecisionSpecs = <Item extends Pick<DecisionItem, 'key'>>(items: Item[]) =>
  items.flatMap(item => {
    // Items keep their order and are copied, not changed. Items in the book refer to a spec by
    // key, so renaming a key drops them from the result without an error.
    const spec = decisionSpecOf(item.key)
    return spec ? [{ ...item, spec }] : []
  })
