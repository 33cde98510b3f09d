/*
 * Holds a table of sentences against the patterns of the work item skills, in English, in Bangla
 * and in Bangla written with Latin letters. Each row names the one skill that should hear the
 * sentence and the values it should take from it, or undefined where none of them should. Only
 * `hears` is called, never `run`, so no server, person or item has to exist. The skills of three
 * modules are tried together, because a pattern widened in one of them can start to catch
 * sentences that belong to another.
 */
import { expect, test } from 'vitest'
import { handOverItems } from './hand-over-items-skill'
import { itemSkills } from './item-skills'
import { itemStandingSkills } from './item-standing-skills'

// Values stand here as they were said, before they are looked up: “Friday” is no date yet, and
// “finished” is not yet the category it belongs to. Many rows come in near pairs that mark a
// border: “create a task for rubel” names a person where “create a task for friday” is heard by
// nobody, and “OPS-12 ta hoye geche” is done where “OPS-12 hoy nai” is not. When a pattern is
// changed, add the sentence that it should catch and also the closest one that it must leave
// alone.
test.each([
  ['Set OPS-12 to done', 'item_status', { item: 'OPS-12', status: 'done' }],
  ['Mark OPS-12 and OPS-13 as done', 'item_status', { item: 'OPS-12 and OPS-13', status: 'done' }],
  ['please mark it as in progress.', 'item_status', { item: 'it', status: 'in progress' }],
  ['mark OPS-12 done', 'item_status', { item: 'OPS-12', status: 'done' }],
  [
    'remind me to call the bank tomorrow at 10',
    'item_add',
    { title: 'call the bank at 10', day: 'tomorrow' },
  ],
  ['remind me to look at line 3 at 10', undefined, undefined],
  ['create a task for rubel', 'item_add', { who: 'rubel' }],
  ['create a task for friday', undefined, undefined],
  [
    'new task for rubel: get prices from 2 mills by friday',
    'item_add',
    { who: 'rubel', title: 'get prices from 2 mills', day: 'friday' },
  ],
  ['pause the sixth floor project', 'item_status', { item: 'sixth floor project', status: 'on hold' }],
  ['sixth floor project ta bondho rakho', 'item_status', { item: 'sixth floor project', status: 'on hold' }],
  ['the sixth floor project is finished', 'item_status', { item: 'sixth floor project', status: 'finished' }],
  ['cancel OPS-12', 'item_status', { item: 'OPS-12', status: 'cancelled' }],
  ['OPS-12 ta batil kore dao', 'item_status', { item: 'OPS-12', status: 'cancelled' }],
  ['cancel OPS-12 and tell Nila', undefined, undefined],
  ['OPS-12 done kore dao', 'item_status', { item: 'OPS-12', status: 'done' }],
  ['OPS-12 ta hoye geche', 'item_status', { item: 'OPS-12', status: 'done' }],
  ['OPS-12 করে ফেলেছি', 'item_status', { item: 'OPS-12', status: 'done' }],
  ['OPS-12 hoy nai', undefined, undefined],
  ['OPS-12 hoise?', undefined, undefined],
  [
    'mark OPS-12 as done and comment "plate changed"',
    'item_status',
    { item: 'OPS-12', status: 'done', note: 'plate changed' },
  ],
  ['comment on OPS-12: plate changed', 'item_note', { item: 'OPS-12', note: 'plate changed' }],
  ['I’ve finished ops-3', 'item_status', { item: 'ops-3', status: 'done' }],
  ['Move OPS-12 to Friday', 'item_due', { item: 'OPS-12', day: 'Friday' }],
  ['Assign it to Nila', 'item_assign', { item: 'it', who: 'Nila' }],
  ['give OPS-12 to Nila, due Sunday', 'item_assign', { item: 'OPS-12', who: 'Nila', day: 'Sunday' }],
  ['assign it to Nila by 5 January please', 'item_assign', { item: 'it', who: 'Nila', day: '5 January' }],
  ['OPS-12 ta Nila ke dao', 'item_assign', { item: 'OPS-12', who: 'Nila' }],
  ['OPS-12 ta amake dao', 'item_assign', { item: 'OPS-12', who: 'me' }],
  ['নীলাকে OPS-12 দাও', 'item_assign', { item: 'OPS-12', who: 'নীলা' }],
  ['Make a task "call the printer" for tomorrow', 'item_add', { title: 'call the printer', day: 'tomorrow' }],
  [
    'Remind me on Sunday to find a replacement for Nila',
    'item_add',
    { title: 'find a replacement for Nila', who: 'me', day: 'on Sunday' },
  ],
  [
    'Remind me on the 5th to check the machines',
    'item_add',
    { title: 'check the machines', day: 'on the 5th' },
  ],
  ['Add a task “Order thread” for Nila', 'item_add', { title: 'Order thread', who: 'Nila' }],
  [
    'add task for rakib: book the vessel by friday',
    'item_add',
    { who: 'rakib', title: 'book the vessel', day: 'friday' },
  ],
  [
    'write up the audit findings as a task for arif due wednesday',
    'item_add',
    { title: 'write up the audit findings', who: 'arif', day: 'wednesday' },
  ],
  ['নুসরাতের জন্য একটা কাজ দাও: মেশিন চেক', 'item_add', { who: 'নুসরাত', title: 'মেশিন চেক' }],
  ['Rubel ke ekta task dao: needle change', 'item_add', { who: 'Rubel', title: 'needle change' }],
  ['১৪ নাম্বার মেশিনের মোটর নষ্ট, একটা কাজ খুলে রাখো', 'item_add', { title: '১৪ নাম্বার মেশিনের মোটর নষ্ট' }],
  [
    'notun ekta task dao amake, shombarer moddhe costing sheet pathate hobe',
    'item_add',
    { title: 'costing sheet pathate hobe', day: 'shombar' },
  ],
  [
    'sixth floor project e ekta notun task: wiring check, Mizan korbe',
    'item_add',
    { project: 'sixth floor', title: 'wiring check', who: 'Mizan' },
  ],
  [
    'task: zara order er fabric check korte hobe kalke',
    'item_add',
    { title: 'zara order er fabric check korte hobe', day: 'kalke' },
  ],
  ['ekta kaj likho, generator check', 'item_add', { title: 'generator check' }],
  ['আমার একটা কাজ লেখো, রং মিলানো', 'item_add', { title: 'রং মিলানো' }],
  [
    'fabric booking er jonno ekta task banao nadia r naam e, 5 tarikh er moddhe',
    'item_add',
    { who: 'nadia', title: 'fabric booking', day: '5 tarikh' },
  ],
  [
    'নতুন কাজ লিখে রাখো, কাপড় কাটা, শনিবারের মধ্যে, আমার নামে',
    'item_add',
    { who: 'me', title: 'কাপড় কাটা', day: 'শনিবার' },
  ],
  ['imran er naame ekta task koro: fabric booking', 'item_add', { who: 'imran', title: 'fabric booking' }],
  ['note rakho 2 no cutter er blade lagbe', 'item_add', { title: '2 no cutter er blade lagbe' }],
  ['২ নম্বর কাটারের ব্লেড লাগবে, লিখে রাখো', 'item_add', { title: '২ নম্বর কাটারের ব্লেড লাগবে' }],
  ['OPS-12 er blade lagbe, note rakho', undefined, undefined],
  ['500 taka bhara dite hobe, likhe rakho', undefined, undefined],
  ['Nasrin phone dhore na, likhe rakho', undefined, undefined],
  ['Anando Kids er sathe kotha hoise, note rakho', undefined, undefined],
  ['কাজ যোগ করো: রিপোর্ট জমা দেওয়া', 'item_add', { title: 'রিপোর্ট জমা দেওয়া' }],
  [
    'give kamal the job to renew the fire licence by friday',
    'item_add',
    { who: 'kamal', title: 'renew the fire licence', day: 'friday' },
  ],
  ['Create a task for Nila: drive by the bank', 'item_add', { who: 'Nila', title: 'drive by the bank' }],
  [
    'Make an item in Projects from this chat message by Rafi: "Assign it to Nila". Pick the team from what it says.',
    'item_from_message',
    {},
  ],
  ['Move my finished items to Done', undefined, undefined],
  ["give Lipi's tasks to Nila while she is away", 'items_hand_over', { from: 'Lipi', who: 'Nila' }],
  ["hand over Lipi's late tasks to Nila", 'items_hand_over', { from: 'Lipi', who: 'Nila', part: 'late' }],
  ["give Lipi's task to Nila", 'items_hand_over', { from: 'Lipi', who: 'Nila', items: 'task' }],
  ['give my tasks to Nila', 'items_hand_over', { from: 'me', who: 'Nila' }],
  ['lipi er kaj gulo nila ke dao', 'items_hand_over', { from: 'lipi', who: 'nila' }],
  ['is OPS-12 done yet?', 'item_standing', { item: 'OPS-12' }],
  ['has OPS-12 been finished already', 'item_standing', { item: 'OPS-12' }],
  ['OPS-12 er priority ki', 'item_standing', { item: 'OPS-12', priority: 'priority' }],
  ['OPS-12 কি জরুরি?', 'item_standing', { item: 'OPS-12', priority: 'জরুরি' }],
  ['OPS-12 er deadline kobe', 'item_standing', { item: 'OPS-12' }],
  ['OPS-12 is done, mark it', 'item_status', { item: 'OPS-12', status: 'done' }],
  ['label er kaj ta hoye gese, done kore dao', 'item_status', { item: 'label', status: 'done' }],
])('“%s” is heard as it is meant', (text, name, values) => {
  // Gathers a pair of name and values from every skill that hears the sentence, without stopping
  // at the first, so that two skills claiming the same words show up as two pairs. `hears` is
  // optional, and a skill without it adds nothing. An empty object is truthy and so counts as
  // heard, which the row for `item_from_message` needs. The result is used without waiting for it:
  // a `hears` that returned a promise would seem to hear everything. The inner `values` hides the
  // expected ones of the row.
  const heard = [...itemSkills, ...itemStandingSkills, handOverItems].flatMap(skill => {
    const values = skill.hears?.(text)
    return values ? [[skill.name, values]] : []
  })
  // Compares the whole list, so a row fails when the right skill hears the sentence but a second
  // one does too. A row without a name demands an empty list. `toEqual` passes over keys whose
  // value is undefined, so a skill may return `day: undefined` where the row leaves the day out,
  // but a key with a real value that the row lacks makes it fail.
  expect(heard).toEqual(name ? [[name, values]] : [])
})
