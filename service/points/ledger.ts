import data from '../data/points.json';
import type { ServiceRequest } from '../http';
import { createServiceState } from '../memory';

export type PointRule =
  | 'signUp'
  | 'referrer'
  | 'referee'
  | 'post'
  | 'hotPost'
  | 'bestComment'
  | 'monthlyReward'
  | 'roulette'
  | 'rouletteBoost'
  | 'roulettePlay'
  | 'purchase'
  | 'expire';

export type LedgerEntry = {
  id: number;
  memberId: number;
  rule: PointRule;
  /** Below 0 for points that were spent. */
  amount: number;
  time: number;
  productId?: number;
};

type WithMemory = Pick<ServiceRequest, 'memory'>;

/** Every point that came or went, the oldest first. Balances are never stored, so they cannot disagree with it. */
const ledgerOf = createServiceState(() =>
  data.ledger.map(
    ({ createdMinutesAgo, ...entry }) =>
      ({ ...entry, time: Date.now() - createdMinutesAgo * 60_000 }) as LedgerEntry,
  ),
);

export const getRule = (kind: PointRule) => data.rules.find((rule) => rule.kind === kind)!;

/** The amount of a rule that always pays or costs the same. */
export const getRuleAmount = (kind: PointRule) => getRule(kind).amount ?? 0;

export const entriesOf = (request: WithMemory, memberId: number) =>
  ledgerOf(request).filter((entry) => entry.memberId === memberId);

export const sumAmounts = (entries: readonly LedgerEntry[]) =>
  entries.reduce((sum, { amount }) => sum + amount, 0);

export const getBalance = (request: WithMemory, memberId: number) => sumAmounts(entriesOf(request, memberId));

/** Enters points into a member's history: `book(request, member.id, 'signUp')`. */
export function book(
  request: WithMemory,
  memberId: number,
  rule: PointRule,
  { amount = getRuleAmount(rule), productId }: Partial<Pick<LedgerEntry, 'amount' | 'productId'>> = {},
): void {
  if (getBalance(request, memberId) + amount < 0)
    throw new Error(`Member ${memberId} cannot pay ${-amount}.`);
  const ledger = ledgerOf(request);
  ledger.push({ id: (ledger.at(-1)?.id ?? 0) + 1, memberId, rule, amount, productId, time: Date.now() });
}
