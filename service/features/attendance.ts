import { randomInt } from 'node:crypto';

import type { fetchRunHistory, postMyRunPoint } from '@/points/roulette/attendanceApi';
import type { AttendanceStatus } from '@/points/types';

import data from '../data/points.json';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { formatKoreanDay } from '../koreanTime';
import { findSignedInMember, membersOf, createMemberRoute, timeMinutesAgo, type Member } from '../members';
import { createServiceState } from '../memory';
import { getBalance, addLedgerEntry } from '../points/ledger';

const DAYS_TO_BOOST = 10;
const WINNERS_SHOWN = 10;
const { prizes, boostPrizes, extraPlayCost } = data.roulette;

const today = () => formatKoreanDay(Date.now());

/** What the service stores about a member's plays of the daily roulette. */
type AttendanceCard = {
  /** The number of days with a free play. */
  dayCount: number;
  /** The day of the last free play. */
  lastDay?: string;
  /** True if the next play is a boost. */
  boostReady: boolean;
  reminder: boolean;
};

const attendanceCardsOf = createServiceState(
  () =>
    new Map<number, AttendanceCard>(
      data.attendance.map(({ memberId, playedToday, ...card }) => [
        memberId,
        { ...card, lastDay: playedToday ? today() : undefined },
      ]),
    ),
);

function getAttendanceCard(request: ServiceRequest, { id }: Member): AttendanceCard {
  const cards = attendanceCardsOf(request);
  if (!cards.has(id)) cards.set(id, { dayCount: 0, boostReady: false, reminder: false });
  return cards.get(id)!;
}

/** The prizes that members have won at the roulette, the newest first. */
const rouletteWinsOf = createServiceState(() =>
  data.rouletteWins.map(({ memberId, amount, boost, createdMinutesAgo }) => ({
    memberId,
    amount,
    boost,
    time: timeMinutesAgo(createdMinutesAgo),
  })),
);

const toPointMode = (isBoost: boolean) => (isBoost ? 'BOOST' : 'NORMAL');

/** Draws one of the prizes at random, as from a box with tickets. The `weight` of a prize is the number of its tickets. */
function drawPrize(possiblePrizes: typeof prizes): number {
  const tickets = possiblePrizes.flatMap(({ amount, weight }) => Array<number>(weight).fill(amount));
  return tickets[randomInt(tickets.length)]!;
}

/**
 * Plays the roulette once. The first play of a day is free, and each further play costs points. Every tenth day with a
 * free play earns a boost: one more free play, with higher prizes.
 */
function playRoulette(request: ServiceRequest): Answer {
  const member = findSignedInMember(request);
  if (!member) return refuse(401, '로그인이 필요합니다.', 113);
  const card = getAttendanceCard(request, member);
  const isBoost = card.boostReady;
  const isPaid = !isBoost && card.lastDay === today();
  if (isPaid && getBalance(request, member.id) < extraPlayCost)
    return refuse(400, '포인트가 부족합니다.', 203);

  if (isBoost) {
    card.boostReady = false;
  } else if (isPaid) {
    addLedgerEntry(request, member.id, 'roulettePlay', { amount: -extraPlayCost });
  } else {
    card.lastDay = today();
    card.dayCount += 1;
    card.boostReady = card.dayCount % DAYS_TO_BOOST === 0;
  }
  const amount = drawPrize(isBoost ? boostPrizes : prizes);
  addLedgerEntry(request, member.id, isBoost ? 'rouletteBoost' : 'roulette', { amount });
  rouletteWinsOf(request).unshift({ memberId: member.id, amount, boost: isBoost, time: timeMinutesAgo(0) });
  return answerWithData<typeof postMyRunPoint>({
    point_info: { amount, point_mode: toPointMode(isBoost) },
    roulette_info: { is_first: toYesNo(!isPaid) },
  });
}

function showAttendance(member: Member, request: ServiceRequest): Answer {
  const { dayCount, lastDay, boostReady, reminder } = getAttendanceCard(request, member);
  return answerWithData<AttendanceStatus>({
    attendance_info: {
      acc_count: dayCount,
      is_today_done: toYesNo(lastDay === today()),
      is_boost: toYesNo(boostReady),
      push_agree: toYesNo(reminder),
    },
    wallet: { balance: getBalance(request, member.id) },
  });
}

const getNewestWinners = (request: ServiceRequest) =>
  rouletteWinsOf(request)
    .slice(0, WINNERS_SHOWN)
    .map(({ memberId, amount, boost, time }) => ({
      created_at: time,
      nickname: membersOf(request).find(({ id }) => id === memberId)!.nickname,
      point: amount,
      point_mode: toPointMode(boost),
    }));

export const attendance: Feature = [
  createRoute('main', 'POST', 'v7.2/events/attendance/check', playRoulette),
  createMemberRoute('main', 'GET', 'v7.2/events/attendance/my', showAttendance),
  createRoute('main', 'GET', 'v7.2/events/attendance/point/history', (request) =>
    answerWithData<typeof fetchRunHistory>({ found_point_history_list: getNewestWinners(request) }),
  ),
  createMemberRoute('main', 'POST', 'v7.2/events/attendance/push', (member, request) => {
    const { push_agree } = (request.body ?? {}) as { push_agree?: unknown };
    if (typeof push_agree !== 'boolean') return refuse(422, '알림 여부를 알 수 없습니다.');
    getAttendanceCard(request, member).reminder = push_agree;
    return DONE;
  }),
];
