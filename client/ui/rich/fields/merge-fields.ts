/*
 * Makes merge fields look and act as single units while the document holds plain characters. One
 * plugin draws them as chips, the other keeps the cursor out of them and deletes them whole. Both
 * search the document anew through `fieldsIn`, so no stored positions can go stale after an edit.
 */
import { Extension } from '@tiptap/core'
import type { Node } from '@tiptap/pm/model'
import { type EditorState, Plugin, TextSelection } from '@tiptap/pm/state'
import { Decoration, DecorationSet } from '@tiptap/pm/view'
import { MERGE_FIELD_PATTERN } from '../../../../model/rich/merge-fields'
import type { TemplateField } from './template-field'

/** Shows `{{job.grade}}` as a chip with the field's name. The document keeps it as text. */
export const mergeFields = (fields: TemplateField[]) => {
  const labels = new Map(fields.map(({ key, label }) => [key, label]))
  return Extension.create({
    name: 'mergeFields',
    addProseMirrorPlugins: () => [chips(labels), wholeFields(labels)],
  })
}

type Labels = Map<string, string>

const chips = (labels: Labels) =>
  new Plugin({
    props: {
      decorations: ({ doc }) =>
        DecorationSet.create(
          doc,
          fieldsIn(doc).map(({ from, to, key }) => Decoration.inline(from, to, chip(labels.get(key)))),
        ),
    },
  })

const chip = (label?: string) =>
  label === undefined
    ? {
        class: 'rd-field rd-field-bad',
        'data-label': 'Unknown field',
        title: 'Unknown field: pick one from the list',
      }
    : { class: 'rd-field', 'data-label': label, title: `${label}: filled in for each person` }

/** A chip hides its own characters: the cursor passes it in one step, and deleting takes all of it. */
const wholeFields = (labels: Labels) => {
  // A field with an unknown key is left out, so its characters can be reached and edited one by
  // one.
  const known = (doc: Node) => fieldsIn(doc).filter(({ key }) => labels.has(key))
  return new Plugin({
    appendTransaction(_, before, { doc, selection, tr }) {
      if (!(selection instanceof TextSelection)) return null
      const { anchor, head, empty } = selection
      // Strictly between the ends, since right before and right after a field are places where the
      // cursor may rest.
      const inside = known(doc).find(({ from, to }) => from < head && head < to)
      if (!inside) return null
      // A head that was at or behind the field's end is moving back and goes to the start; any
      // other goes to the end. With a field from 5 to 18, a step from 18 to 17 lands on 5, and one
      // from 5 to 6 lands on 18.
      const past = before.selection.head >= inside.to ? inside.from : inside.to
      // A selection keeps its anchor, so it grows or shrinks by the whole field.
      return tr.setSelection(TextSelection.create(doc, empty ? past : anchor, past))
    },
    props: {
      handleKeyDown({ state, dispatch }, { key }) {
        // Backspace wants a field that ends at the cursor, Delete one that starts there; other
        // keys are left to the editor.
        const edge = { Backspace: 'to', Delete: 'from' }[key] as 'to' | 'from' | undefined
        const field = edge && state.selection.empty && known(state.doc).find(isAt(state, edge))
        if (!field) return false
        dispatch(state.tr.delete(field.from, field.to).scrollIntoView())
        return true
      },
    },
  })
}

const isAt =
  ({ selection }: EditorState, edge: 'to' | 'from') =>
  (field: FieldPlace) =>
    field[edge] === selection.head

interface FieldPlace {
  key: string
  from: number
  to: number
}

function fieldsIn(doc: Node) {
  const found: FieldPlace[] = []
  doc.descendants((node, at) => {
    // Each text node is searched by itself, so a field is found only if all its characters carry
    // the same marks. `at` is where the node's first character begins, so `index` can be added as
    // it is.
    for (const { 0: written, 1: key = '', index } of node.text?.matchAll(MERGE_FIELD_PATTERN) ?? [])
      found.push({ key, from: at + index, to: at + index + written.length })
  })
  return found
}
