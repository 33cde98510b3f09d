/*
 * Lays out the chat: the list, the main pane and the dialogs. useChatPlace knows the view, the
 * conversation, the side panel and the search text; this component turns them into panes and keeps
 * only the open dialog for itself. What is picked in the list, the results or a dialog goes back
 * to that place, which then decides what is drawn.
 */
import { useState } from 'react'
import type { ChatBoot, ChatChannel } from '../../model/chat/chat'
import { mergeClasses } from '../ui/merge-classes'
import { useMedia } from '../ui/use-media'
import { useRootFlag } from '../ui/use-root-flag'
import { ConversationView } from './conversation/conversation-view'
import { DetailsPanel } from './conversation/details-panel'
import { SidePanel } from './conversation/side-panel'
import { ThreadPanel } from './conversation/thread-panel'
import { reloadChat } from './data/chat-store'
import { BrowseChannelsDialog } from './dialogs/browse-channels-dialog'
import { ChatSettingsDialog } from './dialogs/chat-settings-dialog'
import { NewChannelDialog } from './dialogs/new-channel-dialog'
import { NewMessageDialog } from './dialogs/new-message-dialog'
import { ChatListPane } from './lists/chat-list-pane'
import type { ChatDialog } from './lists/list-props'
import { NoConversation } from './lists/no-conversation'
import { useChatPlace } from './use-chat-place'
import { ActivityView } from './views/activity-view'
import { SavedView } from './views/saved-view'
import { SearchView } from './views/search-view'

/** The list beside what is open, also where the assistant leaves little room; on phones one of them at a time. */
export function ChatLayout({ boot, params }: { boot: ChatBoot; params: Record<string, string> }) {
  const place = useChatPlace(boot, params)
  // One value for all the dialogs, so no two are open together; undefined means none.
  const [dialog, setDialog] = useState<ChatDialog>()
  const isPhone = useMedia('(max-width: 767px)')
  const { view, shown, panel, open } = place
  const searched = place.search.trim()
  // A single letter doesn't search: ' a ' is trimmed to one character and leaves everything as it
  // was, 'ab' brings up the results.
  const isSearching = searched.length > 1
  // On phones the results are drawn inside the list's pane, so a search has to bring that pane up
  // even over an open conversation.
  const isListShown = place.isListShown || isSearching
  const results = isSearching && (
    <SearchView
      text={searched}
      boot={boot}
      here={shown?.id ?? ''}
      onOpen={open}
      onClose={place.closeSearch}
    />
  )
  // Set on the root only while a phone shows a conversation and nothing else; the list, a search,
  // or the activity and saved views turn it off.
  useRootFlag('data-chat-open', isPhone && !isListShown && view === 'chats' && Boolean(shown))

  // Loading comes before opening, because a conversation that was just made may not be in the boot
  // on screen yet.
  const made = async (id: string) => {
    setDialog(undefined)
    await reloadChat()
    open(id)
  }

  // On phones the pane that isn't shown is hidden by class but stays mounted, so it keeps its
  // state; on wide screens 'contents' takes the wrapper out of the layout. Results come before any
  // view. The conversation's key holds the focused message as well, so a jump to another message
  // in the same conversation mounts it afresh, and a thread is mounted anew for each root.
  return (
    <div className="flex h-full min-h-0">
      <div className={isPhone ? (isListShown ? 'min-w-0 grow' : 'hidden') : 'contents'}>
        <ChatListPane
          boot={boot}
          active={isPhone ? '' : (shown?.id ?? '')}
          view={isPhone ? 'chats' : view}
          setView={place.setView}
          onOpen={channel => {
            // Opening comes first, as the message box that is looked for a frame later belongs to
            // the conversation this brings up.
            open(channel)
            writeNextByKeys()
          }}
          onNew={setDialog}
          search={place.search}
          setSearch={place.setSearch}
          results={isPhone && results}
        />
      </div>
      <div className={mergeClasses('relative flex min-w-0 grow', isPhone && isListShown && 'hidden')}>
        {results && !isPhone ? (
          results
        ) : view === 'activity' ? (
          <ActivityView boot={boot} onOpen={open} onBack={place.backToList} />
        ) : view === 'saved' ? (
          <SavedView boot={boot} onOpen={open} onBack={place.backToList} />
        ) : shown ? (
          <>
            <ConversationView
              key={`${shown.id} ${place.focus ?? ''}`}
              channel={shown}
              boot={boot}
              focusId={place.focus}
              isAway={isPhone && isListShown}
              onBack={place.backToList}
              onThread={place.showThread}
              onDetails={place.toggleDetails}
            />
            {panel?.kind === 'thread' && (
              <ThreadPanel
                key={panel.root}
                root={panel.root}
                channel={shown}
                boot={boot}
                onClose={place.closePanel}
              />
            )}
            {panel?.kind === 'details' && (
              <SidePanel {...detailsTitle(shown)} onClose={place.closePanel}>
                <div className="quiet-scroll min-h-0 grow overflow-y-auto p-4 pb-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))]">
                  <DetailsPanel key={shown.id} channel={shown} boot={boot} onLeft={place.leaveChannel} />
                </div>
              </SidePanel>
            )}
          </>
        ) : (
          <NoConversation
            onDm={() => setDialog('dm')}
            onChannel={boot.me.groups ? () => setDialog('channel') : undefined}
          />
        )}
      </div>

      <NewMessageDialog
        open={dialog === 'dm'}
        boot={boot}
        onClose={() => setDialog(undefined)}
        onMade={made}
      />
      <NewChannelDialog
        open={dialog === 'channel'}
        boot={boot}
        onClose={() => setDialog(undefined)}
        onMade={made}
      />
      <ChatSettingsDialog open={dialog === 'settings'} onClose={() => setDialog(undefined)} />
      <BrowseChannelsDialog
        open={dialog === 'browse'}
        boot={boot}
        onClose={() => setDialog(undefined)}
        onOpen={id => {
          setDialog(undefined)
          open(id)
        }}
        onOpenArchived={channel => {
          setDialog(undefined)
          place.openArchived(channel)
        }}
      />
    </div>
  )
}

/** Whoever opened the conversation by keys goes on writing: every other conversation lies between its row and that box. */
function writeNextByKeys() {
  // A row clicked with the mouse doesn't normally match :focus-visible, so the focus stays where
  // the click put it.
  if (!document.activeElement?.matches(':focus-visible')) return
  // Waits a frame so that the newly opened conversation can be drawn; where there is no box,
  // nothing happens.
  requestAnimationFrame(() => document.querySelector<HTMLElement>('[data-message-box]')?.focus())
}

/**
 * Spread into the SidePanel's props. A private channel named General gives '#General' over
 * 'Private channel'; a direct conversation gets no second line.
 */
const detailsTitle = ({ kind, name, private: isPrivate }: ChatChannel) =>
  kind === 'dm'
    ? { title: 'Details' }
    : { title: `#${name}`, sub: isPrivate ? 'Private channel' : 'Public channel' }
