/*
 * Lists the cafe requests that change something, from founding a cafe to reporting one, each with
 * the taps that send it and the message expected at the end. The accounts matter as much as the
 * taps, because owner, member and newcomer get different buttons on the same cafe. `openCafeForm`
 * and `closure` hold the steps that several entries share, and the reopening runs the whole
 * closure before its own request.
 */
import type { Page } from 'playwright-core';

import type { Sending } from './sending';
import { confirm, field, enterCafeName, press, see } from '../steps.mts';

/**
 * Already belongs to cafe 101, which one entry leaves. The account that joins there has to be
 * another one.
 */
const member = 'hong@example.com';
const owner = 'member18@example.com';

/** Opens the form that changes a cafe, from the page of that cafe. */
async function openCafeForm(page: Page): Promise<void> {
  await see(page, '활동점수');
  await press(page, '더보기', '수정하기');
}

/**
 * Two entries spread this. Request and taps are the same, so only the message tells a closure that
 * was applied for (cafe 101) from a deletion (cafe 115).
 */
const closure = {
  request: 'DELETE v7.1/forums/:id',
  perform: async (page: Page) => {
    await openCafeForm(page);
    await press(page, '폐쇄하기');
    await confirm(page, '폐쇄하기');
  },
};

export const cafeSendings: Sending[] = [
  {
    name: 'a new cafe',
    member: 'new@example.com',
    address: '/community/cafe',
    request: 'POST v7.1/forums',
    perform: async (page) => {
      await press(page, '카페 만들기');
      // Three buttons in a row have this label: the one that starts, the one that confirms, and
      // the one below the form. Only the last sends the request.
      await confirm(page, '카페 만들기');
      await enterCafeName(page, '새벽 세차단');
      await field(page, '카페 소개').fill('해 뜨기 전에 모여요');
      await press(page, '카페 만들기');
    },
    says: '카페가 만들어졌습니다.',
  },
  {
    name: "a cafe's new introduction",
    member: owner,
    address: '/forum/101',
    request: 'PATCH v7.1/forums/:id',
    perform: async (page) => {
      await openCafeForm(page);
      await field(page, '카페 소개').fill('물 한 양동이면 됩니다.');
      await press(page, '수정하기');
    },
    says: '카페 정보가 수정되었습니다.',
  },
  {
    name: 'the closure of a cafe',
    member: owner,
    address: '/forum/101',
    ...closure,
    says: '카페 폐쇄 신청이 완료되었습니다.',
  },
  {
    name: 'the deletion of a cafe without posts',
    member,
    address: '/forum/115',
    ...closure,
    says: '카페가 삭제되었습니다.',
  },
  {
    name: 'the reopening of a cafe',
    member: owner,
    address: '/forum/101',
    request: 'PUT v7.1/forums/:id/activate',
    perform: async (page) => {
      await closure.perform(page);
      // The closure has to be answered first, since the form offers to cancel it only for a cafe
      // that is being closed.
      await see(page, '카페 폐쇄 신청이 완료되었습니다.');
      await openCafeForm(page);
      await press(page, '폐쇄 취소하기');
      await confirm(page, '취소하기');
    },
    says: '카페 폐쇄가 취소되었습니다.',
  },
  {
    name: 'joining a cafe',
    member: 'new@example.com',
    address: '/forum/101',
    request: 'POST v7.1/forums/:id/subscribe',
    perform: (page) => press(page, '가입하기'),
    says: /카페 가입이 완료 되었습니다/,
  },
  {
    name: 'leaving a cafe',
    member,
    address: '/forum/101',
    request: 'DELETE v7.1/forums/:id/subscribe',
    perform: (page) => press(page, '더보기', '탈퇴하기'),
    says: '카페 탈퇴가 완료되었습니다.',
  },
  {
    name: 'the report of a cafe',
    member,
    address: '/forum/101',
    request: 'POST v7.1/forums/:id/report',
    perform: (page) => press(page, '더보기', '신고하기', '카페 신고하기'),
    says: '신고되었습니다.',
  },
];
