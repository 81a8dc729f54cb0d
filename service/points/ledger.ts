import data from '../data/points.json';
import type { ServiceRequest } from '../http';
import { remembered } from '../memory';

export type Rule =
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

export type Entry = {
  id: number;
  memberId: number;
  rule: Rule;
  /** Below 0 for points that were spent. */
  amount: number;
  time: number;
  productId?: number;
};

type Asking = Pick<ServiceRequest, 'memory'>;

/** Every point that came or went, the oldest first. Balances are never stored, so they cannot disagree with it. */
const ledgerOf = remembered(() =>
  data.ledger.map(
    ({ createdMinutesAgo, ...entry }) =>
      ({ ...entry, time: Date.now() - createdMinutesAgo * 60_000 }) as Entry,
  ),
);

export const ruleOf = (kind: Rule) => data.rules.find((rule) => rule.kind === kind)!;

/** The amount of a rule that always pays or costs the same. */
export const amountOf = (kind: Rule) => ruleOf(kind).amount ?? 0;

export const entriesOf = (request: Asking, memberId: number) =>
  ledgerOf(request).filter((entry) => entry.memberId === memberId);

export const sumOf = (entries: readonly Entry[]) => entries.reduce((sum, { amount }) => sum + amount, 0);

export const balanceOf = (request: Asking, memberId: number) => sumOf(entriesOf(request, memberId));

/** Enters points into a member's history: `book(request, member.id, 'signUp')`. */
export function book(
  request: Asking,
  memberId: number,
  rule: Rule,
  { amount = amountOf(rule), productId }: Partial<Pick<Entry, 'amount' | 'productId'>> = {},
): void {
  if (balanceOf(request, memberId) + amount < 0) throw new Error(`Member ${memberId} cannot pay ${-amount}.`);
  const ledger = ledgerOf(request);
  ledger.push({ id: (ledger.at(-1)?.id ?? 0) + 1, memberId, rule, amount, productId, time: Date.now() });
}
