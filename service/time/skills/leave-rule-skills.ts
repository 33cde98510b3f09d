import type { LeaveType } from '../../../model/time/leave'
import { isCounted } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import { skill, type Work } from '../../kernel/skill'
import { isOfKind } from './usual-kinds'

const maternityLeave = skill({
  name: 'leave_maternity',
  title: 'Look up maternity leave',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'How long is maternity leave?',
    'When can I start my maternity leave?',
    "I'm pregnant",
    "I'm having a baby",
    'মাতৃত্বকালীন ছুটি কত দিন?',
    'আমার বাচ্চা হবে, ছুটি কবে থেকে?',
    'আমি গর্ভবতী, ছুটি কীভাবে পাব?',
  ],
  takes: {},
  async run(work) {
    const all = await kindsOfLeave(work)
    const kinds = all.filter(isCalled('maternity', 'মাতৃত্ব'))
    const forFathers = all.filter(isCalled('paternity', 'পিতৃত্ব'))
    const page = work.link('your leave', 'time.leave')
    if (!kinds.length)
      return {
        text: 'I can’t find maternity leave among the company’s kinds of leave. Ask a People admin how long yours is.',
      }
    return {
      text: [
        'In this company:',
        ...[...kinds, ...forFathers].map(ruleText),
        `You choose the first day yourself when you ask for it in ${page}.`,
      ].join(' '),
    }
  },
})

const isCalled =
  (...words: string[]) =>
  ({ name }: LeaveType) =>
    words.some(word => isOfKind(name, word))

function ruleText({ name, rule, amount, minServiceDays, paid }: LeaveType) {
  const long =
    rule === 'per_request' && amount
      ? `up to **${daysText(amount)}** in a row, closed days included`
      : rule === 'yearly'
        ? `**${daysText(amount)}** a year`
        : 'as long as is agreed'
  const since = minServiceDays ? `, for whoever has worked here for ${daysText(minServiceDays)}` : ''
  return `${name} is ${long}, ${paid ? 'paid' : 'unpaid'}${since}.`
}

const carriedOver = skill({
  name: 'leave_carried',
  title: 'Look which leave is carried over',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'Is my leave carried over to next year?',
    'Do I lose the leave that I do not use?',
    'Does unused leave expire at the end of the year?',
    'How many days can I carry forward?',
    'ছুটি না নিলে কি পরের বছর পাব?',
    'বছর শেষে বাকি ছুটি কি বাতিল হয়ে যায়?',
  ],
  takes: {},
  async run(work) {
    const kinds = (await kindsOfLeave(work)).filter(isCounted)
    const page = work.link('your leave', 'time.leave')
    if (!kinds.length) return { text: `No kind of leave here has days that could be left over: see ${page}.` }
    return {
      text: [
        'What is left when the year ends on 31 December:',
        ...kinds.map(({ name, carryMax }) =>
          carryMax
            ? `- **${name}**: up to ${daysText(carryMax)} go on into the next year`
            : `- **${name}**: is lost`,
        ),
        `How much you have left is in ${page}.`,
      ].join('\n'),
    }
  },
})

const kindsOfLeave = async (work: Work) => (await work.ask('time.boot')).types.filter(({ active }) => active)

export const leaveRuleSkills = [maternityLeave, carriedOver]
