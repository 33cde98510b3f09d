/*
 * Lists everybody in the book, points out gaps in their entries, and opens an entry to change it
 * or add one. The rows come straight from the book, so a save or removal in `BookEntrySheet` shows
 * up here without any list to update by hand.
 */
import { useState } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import { DialogFor } from '../../ui/dialog-for'
import { Card, MetaLine, Row, Section } from '../../ui/layout'
import { VirtualList } from '../../ui/virtual-list'
import { useBook } from '../use-book'
import { BookEntrySheet } from './book-entry-sheet'
import { EmptyLine } from './empty-line'
import { SectionButton } from './section-button'

export function EveryoneSection() {
  const { view } = useBook()
  // Undefined means closed; an empty object is truthy, so it opens the sheet with a blank entry.
  const [opened, open] = useState<Partial<BookPerson>>()
  // `isIncomplete` asks an address of everyone and a father's name of everyone but companies. A
  // company with an address passes, while a person with an address but no father's name is marked.
  const { people } = view.b
  return (
    <Section
      title="Everyone in the book"
      aside={<SectionButton onClick={() => open({})}>Add someone</SectionButton>}
    >
      {people.length > 0 ? (
        <Card>
          <VirtualList
            divided
            animate={false}
            items={people}
            keyOf={({ id }) => id}
            render={person => (
              <Row className="block" onClick={() => open(person)}>
                <span className="font-medium text-sm">{person.name}</span>
                <MetaLine
                  items={[
                    view.designation(person.id),
                    person.email,
                    isIncomplete(person) && "Missing father's name or address",
                  ]}
                />
              </Row>
            )}
          />
        </Card>
      ) : (
        <EmptyLine>Add the directors and shareholders first.</EmptyLine>
      )}
      <DialogFor value={opened}>
        {(person, isOpen) => <BookEntrySheet person={person} open={isOpen} onClose={() => open(undefined)} />}
      </DialogFor>
    </Section>
  )
}

/** The registers print both. */
const isIncomplete = ({ kind, father, address }: BookPerson) => !address || (kind !== 'company' && !father)
