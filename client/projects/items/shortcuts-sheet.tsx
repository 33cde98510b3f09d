/*
 * Lists the keyboard shortcuts of item lists in a dialog, one section for each heading of a fixed
 * table. Each row of the table is an action followed by its keys, and each key is drawn either as
 * a key cap or as plain text between caps. The table is text only and bound to no handler, so a
 * shortcut that is changed elsewhere has to be changed here by hand. Only the Ctrl or Command sign
 * adapts, to the platform.
 */
import { Dialog, DialogContent, DialogDescription, DialogHeader, DialogTitle } from '../../ui/dialog'
import { Kbd } from '../../ui/kbd'
import { MOD_KEY } from './mod-key'

/** Each with its keys; what no key is called stands between them as text. */
const LIST_SHORTCUTS: Record<string, [action: string, ...keys: string[]][]> = {
  'Move around': [
    ['Next / previous item', 'J', 'K', 'or', '↓', '↑'],
    ['Open it', 'Enter'],
    ['Peek without leaving the list', 'Space'],
    ['Find in this list', '/'],
    ['Filter', 'F'],
    ['New item', 'C'],
  ],
  'Pick several': [
    ['Pick or unpick', 'X'],
    ['A run of items', 'Shift', '+ click'],
    ['Pick while moving', 'Shift J', 'Shift K'],
    ['Clear', 'Esc'],
  ],
  'Change it (or everything picked)': [
    ['Status', 'S'],
    ['Assignee', 'A'],
    ['Priority', 'P'],
    ['Labels', 'L'],
    ['Due date', 'D'],
    ['Move to a project', 'M'],
    ['Archive', MOD_KEY, '⌫'],
    ['Copy its number', MOD_KEY, '.'],
    ['Shortcuts (this list)', '?'],
    ['More (right-click)', 'Right-click'],
  ],
  'In a menu': [
    ['Pick a status / priority', '1', '…', '9'],
    ['Type to narrow, then', 'Enter'],
  ],
}
/**
 * Compared with the whole string: 'Shift' followed by '+ click' gives one cap and then plain text,
 * while 'Shift J' is a single cap. A new joining word has to be added here, or it is drawn as a
 * key.
 */
const BETWEEN = ['or', '+ click', '…']

export const ShortcutsSheet = ({
  open,
  onOpenChange,
}: {
  /**
   * Held by the caller; the dialog only asks for a change through onOpenChange, and stays as it is
   * until this value follows.
   */
  open: boolean
  onOpenChange(open: boolean): void
}) => (
  <Dialog open={open} onOpenChange={onOpenChange}>
    <DialogContent halo={false} className="sm:max-w-3xl">
      <DialogHeader>
        <DialogTitle>Keyboard shortcuts</DialogTitle>
        <DialogDescription>
          For lists of items. They don't work while you're typing in a box.
        </DialogDescription>
      </DialogHeader>
      <div className="gap-x-10 sm:columns-2">
        {Object.entries(LIST_SHORTCUTS).map(([title, rows]) => (
          <section key={title} className="mb-5 break-inside-avoid">
            <h3 className="mb-1.5 font-semibold text-sm">{title}</h3>
            <dl>
              {rows.map(([action, ...keys]) => (
                <div key={action} className="flex min-h-8 items-center justify-between gap-3 text-sm">
                  <dt className="text-muted">{action}</dt>
                  <dd className="flex shrink-0 items-center gap-1">
                    {keys.map(key =>
                      BETWEEN.includes(key) ? (
                        <span key={key} className="px-0.5 text-muted text-xs">
                          {key}
                        </span>
                      ) : (
                        <Kbd key={key}>{key}</Kbd>
                      ),
                    )}
                  </dd>
                </div>
              ))}
            </dl>
          </section>
        ))}
      </div>
    </DialogContent>
  </Dialog>
)
