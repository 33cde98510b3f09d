/*
 * Lists the company's bank accounts and uses one sheet for both adding and editing. The accounts
 * come from the book's view, and `opened` alone decides what the sheet gets: the clicked account,
 * an empty object for a new one, or undefined once it's closed. Signatories are kept as ids and
 * turned into names while rendering.
 */
import { useState } from 'react'
import type { BookBankAccount } from '../../../model/secretarial/book'
import { DialogFor } from '../../ui/dialog-for'
import { Card, MetaLine, Row, Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { BankAccountSheet } from './bank-account-sheet'
import { EmptyLine } from './empty-line'
import { SectionButton } from './section-button'

export function BankAccountsSection() {
  // `view.name` goes to `map` bare below, so it has to work without `this`. Signatories that give
  // no name are dropped before joining, and so is a blank branch, which leaves the bank's name
  // without a trailing comma.
  const { view } = useBook()
  const [opened, open] = useState<Partial<BookBankAccount>>()
  const { banks } = view.s
  return (
    <Section
      title="Bank accounts"
      aside={<SectionButton onClick={() => open({})}>Add an account</SectionButton>}
    >
      {banks.length > 0 ? (
        <Card>
          {banks.map(account => (
            <Row key={account.id} className="block" onClick={() => open(account)}>
              <span className="font-medium text-sm">
                {[account.bank, account.branch].filter(Boolean).join(', ')}
                {account.closed && ' (closed)'}
              </span>
              <MetaLine
                items={[
                  account.type,
                  account.account,
                  account.signatories.map(view.name).filter(Boolean).join(', '),
                  account.mode,
                ]}
              />
            </Row>
          ))}
        </Card>
      ) : (
        <EmptyLine>
          Accounts opened by decision appear here; add existing ones so signatory changes fill themselves in.
        </EmptyLine>
      )}
      <DialogFor value={opened}>
        {(account, isOpen) => (
          <BankAccountSheet account={account} open={isOpen} onClose={() => open(undefined)} />
        )}
      </DialogFor>
    </Section>
  )
}
