/*
 * Loads one contract and lays out its workplace: the header, the text, and the tools beside or
 * above it. One editing object, made from the loaded contract, is shared by all of these, so a
 * change in one shows in the others. The rich editor reports itself once ready and is then passed
 * to the tools, which insert into it. People who can't change the contract see its printed pages
 * instead of the editor. Whether there are unsaved edits is told to the parent, which asks before
 * leaving.
 */
import type { Editor } from '@tiptap/react'
import { type ReactNode, useEffect, useEffectEvent, useMemo, useState } from 'react'
import { CONTRACT_FIELDS } from '../../../model/hiring/contract-fields'
import { CONTRACT_KINDS } from '../../../model/hiring/contract-kinds'
import { contractBody } from '../../../model/hiring/contract-paper'
import type { ContractDoc, ContractLibraryData } from '../../../model/hiring/contracts'
import { richDocToText } from '../../../model/rich/rich-doc-text'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { BlockedNote } from '../../ui/blocked-note'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { NativeSelect } from '../../ui/form/native-select'
import { useLeaveGuard } from '../../ui/leave-guard'
import { Loading } from '../../ui/loading'
import { NoteBox } from '../../ui/note-box'
import { LazyRichEditor } from '../../ui/rich/lazy-rich-editor'
import { ErrorState } from '../../ui/states'
import { useIsDesktop } from '../../ui/use-media'
import { ContractHeader } from './contract-header'
import { ContractPages } from './contract-pages'
import { ContractTools } from './contract-tools'
import { LabourActBanner } from './labour-act-banner'
import { type ContractEditing, useContractEditor } from './use-contract-editor'

interface ContractPaneProps {
  id: string
  library: ContractLibraryData
  /** to the list, where both have no room */
  onBack: (() => void) | undefined
  /** the list and what contracts share are read again */
  onSaved(): void
  /**
   * Called when the contract has loaded and again each time the unsaved state flips, not on every
   * keystroke.
   */
  onDirty(isDirty: boolean): void
  onCopy(): void
  onPick: ((contract: ContractDoc) => void) | undefined
}

/** One contract of the library, to write or to read. */
export function ContractPane(props: ContractPaneProps) {
  const { id } = props
  // Loads again when the id changes. The parent also keys this pane by id, so another contract
  // starts with fresh state.
  const { data, error, reload } = useLoaded(() => rpc('hiring.contract.get', id), [id], { live: false })
  // The workplace mounts only once the contract is there, so its editing state can start from real
  // data and needs no empty case.
  if (data) return <ContractWorkplace {...props} contract={data} />
  return (
    <div className="grow">
      {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Opening the contract" />}
    </div>
  )
}

/**
 * Library and onDirty are taken out of the props, and what remains, with the callbacks for going
 * back, copying and picking, goes on to the header.
 */
function ContractWorkplace({
  contract,
  library,
  onDirty,
  ...rest
}: ContractPaneProps & { contract: ContractDoc }) {
  const { onSaved } = rest
  const editing = useContractEditor(contract, library.canEdit, onSaved)
  // Undefined until the rich editor calls onReady, and it stays so for readers, who get no editor.
  // Tools that insert text have to allow for that.
  const [editor, setEditor] = useState<Editor>()
  const { isDirty } = editing
  useLeaveGuard(isDirty)
  // Lets the effect below call the newest onDirty without depending on it. As a dependency, a
  // callback made anew on each render would run the effect each time.
  const tell = useEffectEvent(onDirty)
  // Also runs on mount, so the parent starts from this contract's own state.
  useEffect(() => tell(isDirty), [isDirty])
  const isDesktop = useIsDesktop()
  // Made once but placed in one of two spots: beside the text on a desktop, above it otherwise.
  // Crossing that width mounts the tools anew, so state kept inside them is lost, while the draft
  // lives in editing and stays.
  const tools = <ContractTools editing={editing} library={library} editor={editor} onShared={onSaved} />
  return (
    <div className="flex min-w-0 grow flex-col bg-background">
      <ContractHeader editing={editing} library={library} {...rest} />
      <div className="flex min-h-0 grow">
        <div className="quiet-scroll min-w-0 grow px-4 py-5 md:px-6 lg:overflow-y-auto">
          <div className="mx-auto grid max-w-[820px] grid-cols-1 gap-4">
            <ContractText editing={editing} library={library} onReady={setEditor}>
              {!isDesktop && tools}
            </ContractText>
          </div>
        </div>
        {isDesktop && tools}
      </div>
    </div>
  )
}

interface ContractTextProps {
  editing: ContractEditing
  library: ContractLibraryData
  /**
   * Hands the live editor up, because the tools that use it are rendered outside this component's
   * own code.
   */
  onReady(editor: Editor): void
  /** stands right above the text */
  children: ReactNode
}

/**
 * With canChange come the kind, the summary and the editor; without it, the printed pages. The
 * hint to paste a contract shows only while the text is empty or just spaces. The note on what
 * changed appears with the first unsaved edit, and the Undo box stays as long as putBack is set.
 */
function ContractText({ editing, library, onReady, children }: ContractTextProps) {
  const { draft, change, canChange, isDirty, note, setNote, putBack } = editing
  const { kind, summary, doc } = draft
  return (
    <>
      {canChange && (
        <div className="grid gap-4 sm:grid-cols-[220px_1fr]">
          <Field label="Kind">
            <NativeSelect value={kind} onChange={next => change({ kind: next })}>
              {CONTRACT_KINDS.map(({ id, label }) => (
                <option key={id} value={id}>
                  {label}
                </option>
              ))}
            </NativeSelect>
          </Field>
          <Field label="When to use it">
            <FormInput
              value={summary}
              maxLength={300}
              placeholder="e.g. Field roles, probation 3 months"
              onChange={next => change({ summary: next })}
            />
          </Field>
        </div>
      )}
      {canChange && !richDocToText(doc).trim() && (
        <BlockedNote text="Paste your appointment letter or contract (Word or Google Docs keep their formatting), then press “Improve with Vexo”: it suggests a clean layout, spelling fixes, fields for names, dates and amounts, and what Bangladesh labour law asks for, and you accept each change. It can write a letter for you, too. Or select words and press “Make field”." />
      )}
      {putBack && (
        <NoteBox tone="violet">
          Vexo's changes are in. Read it through, change anything, then save as a new version.{' '}
          <LinkButton onClick={putBack}>Undo</LinkButton>
        </NoteBox>
      )}
      <LabourActBanner doc={doc} kind={kind} />
      {children}
      {canChange ? (
        <LazyRichEditor
          height={420}
          value={doc}
          onChange={next => change({ doc: next })}
          label="Contract text"
          placeholder="Write the contract, or paste one in"
          maxImages={4}
          fields={CONTRACT_FIELDS}
          onReady={onReady}
        />
      ) : (
        <ReadContract editing={editing} library={library} />
      )}
      {canChange && isDirty && (
        <FormInput
          aria-label="What changed in this version"
          value={note}
          maxLength={200}
          placeholder="What changed in this version (optional)"
          onChange={setNote}
        />
      )}
    </>
  )
}

/**
 * A component of its own, so the body is worked out only for readers; a hook can't be called
 * conditionally inside ContractText.
 */
function ReadContract({ editing: { draft }, library }: Pick<ContractTextProps, 'editing' | 'library'>) {
  // Turns the company's fields into one lookup by key, so entries a=1 and b=2 become { a: 1, b: 2
  // }, and a repeated key keeps its last value. Only company details are passed, since no person
  // is known here. It is worked out again when the text or the library object changes.
  const body = useMemo(() => {
    const company = library.companyFields.map(({ key, value }) => [key, value])
    return contractBody(draft.doc, Object.fromEntries(company)).blocks
  }, [draft.doc, library])
  return <ContractPages contract={draft} body={body} library={library} />
}
