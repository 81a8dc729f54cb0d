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
  /** The number of points. It is negative if the member has spent them. */
  amount: number;
  time: number;
  productId?: number;
};

type WithMemory = Pick<ServiceRequest, 'memory'>;

/** All points that members have earned and spent, the oldest entry first. A balance is always the sum of the entries. */
const ledgerOf = createServiceState(() =>
  data.ledger.map(
    ({ createdMinutesAgo, ...entry }) =>
      ({ ...entry, time: Date.now() - createdMinutesAgo * 60_000 }) as LedgerEntry,
  ),
);

export const getRule = (kind: PointRule) => data.rules.find((rule) => rule.kind === kind)!;

/** The points of a rule with a fixed amount; 0 for other rules. */
export const getRuleAmount = (kind: PointRule) => getRule(kind).amount ?? 0;

export const getLedgerEntries = (request: WithMemory, memberId: number) =>
  ledgerOf(request).filter((entry) => entry.memberId === memberId);

export const sumAmounts = (entries: readonly LedgerEntry[]) =>
  entries.reduce((sum, { amount }) => sum + amount, 0);

export const getBalance = (request: WithMemory, memberId: number) =>
  sumAmounts(getLedgerEntries(request, memberId));

/**
 * Gives points to a member, or takes them if the amount is negative: `addLedgerEntry(request, member.id, 'signUp')`. Without an
 * `amount` it is that of the rule.
 */
export function addLedgerEntry(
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
