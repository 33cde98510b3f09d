/*
 * Lists an item's web links and lets an editor add or remove them. The parent owns the list: each
 * change hands onSave a complete new one, and only the address being typed is kept here.
 */
import { Link2, X } from 'lucide-react'
import { useState } from 'react'
import type { ItemDetail } from '../../../model/projects/item'
import type { WebLink } from '../../../model/projects/work'
import { Button } from '../../ui/button'
import { Input } from '../../ui/input'
import { ItemSection } from './item-section'

interface ItemWebLinksProps {
  item: ItemDetail
  readOnly: boolean
  onSave(links: WebLink[]): void
}

/**
 * Asks for http or https in small letters, and something other than a space after the slashes. It
 * guards both what is added and what is shown, so no other scheme ends up in a link's href.
 */
const isWebAddress = (text: string) => /^https?:\/\/\S/.test(text)

export function ItemWebLinks({ item: { links }, readOnly, onSave }: ItemWebLinksProps) {
  // Undefined means the form is closed; an empty string means it is open with nothing typed yet.
  const [url, setUrl] = useState<string>()
  // A reader gets no empty section, while an editor needs it for the plus button.
  if (readOnly && !links.length) return null
  const address = url?.trim() ?? ''
  // Removing compares the link objects, so of two links with the same address only the clicked one
  // goes. It filters the full list, so entries that aren't shown stay saved.
  return (
    <ItemSection
      title="Links"
      add={!readOnly && url === undefined ? { label: 'Add a link', onClick: () => setUrl('') } : undefined}
    >
      <ul className="flex flex-wrap gap-1.5">
        {links
          .filter(link => isWebAddress(link.url))
          .map((link, place) => (
            <li
              key={`${place} ${link.url}`}
              className="flex h-8 max-w-full items-center gap-1.5 rounded-md border border-line pl-2 text-compact"
            >
              <Link2 className="size-3.5 shrink-0 text-muted" aria-hidden="true" />
              <a
                href={link.url}
                target="_blank"
                rel="noopener noreferrer"
                data-vexo-outside=""
                className="max-w-[280px] truncate pr-2 hover:underline"
              >
                {link.title || link.url.replace(/^https?:\/\//, '')}
              </a>
              {!readOnly && (
                <button
                  type="button"
                  aria-label="Remove"
                  title="Remove"
                  onClick={() => onSave(links.filter(other => other !== link))}
                  className="hit grid size-7 place-items-center text-muted hover:text-foreground"
                >
                  <X className="size-3.5" aria-hidden="true" />
                </button>
              )}
            </li>
          ))}
      </ul>
      {url !== undefined && (
        <form
          className="mt-2 flex gap-2"
          onSubmit={event => {
            // Keeps the browser from sending the form and loading the page anew.
            event.preventDefault()
            if (!isWebAddress(address)) return
            // The title stays empty, so the list shows the address without its scheme.
            onSave([...links, { title: '', url: address }])
            // The form closes at once and doesn't wait for the save.
            setUrl(undefined)
          }}
        >
          <Input
            autoFocus
            type="url"
            aria-label="Web address"
            placeholder="https://…"
            value={url}
            onChange={event => setUrl(event.target.value)}
            onKeyDown={event => event.key === 'Escape' && setUrl(undefined)}
            className="h-9"
          />
          <Button type="submit" disabled={!isWebAddress(address)}>
            Add
          </Button>
        </form>
      )}
    </ItemSection>
  )
}
