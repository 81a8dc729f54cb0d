/*
 * Shows members their points and lets them spend these in a store. Balances aren't stored here but
 * asked from the ledger, so a purchase is a ledger entry with a negative amount plus one piece
 * less in this service's own copy of the products. `requireBuyableProduct` stands before both
 * routes for a single product: the GET route only tells whether a purchase would be accepted now,
 * and the POST route carries it out after the same checks.
 */
import type { fetchPoint, fetchPointList, fetchPointStore, fetchPointVariables } from '@/points/pointApi';
import type { PointHistoryItem, PointHistoryPage, PointVariable, StoreProduct } from '@/points/types';

import data from '../data/points.json';
import {
  answerWithBody,
  createRoute,
  refuseInNewApi,
  answerWithResult,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { formatKoreanDay } from '../koreanTime';
import { requireMember, createMemberRoute, type Member } from '../members';
import { createServiceState } from '../memory';
import { artPicturePath } from '../pictures/urls';
import { getBalance, addLedgerEntry, getLedgerEntries, getRule, type LedgerEntry } from '../points/ledger';

const PAGE_LENGTH = 20;
/**
 * Whatever is left after taking out the three named entries goes to the app as `defaultStyle`, so
 * a style added to the data is sent with each history page.
 */
const { balanceLabel, balance: balanceStyle, earnedValue, ...defaultStyle } = data.textStyles;

/**
 * 12500 becomes "12,500P" and -3000 becomes "-3,000P".
 */
const formatPoints = (amount: number) => `${amount.toLocaleString('en-US')}P`;

function toHistoryItem({ rule, amount, time, productId }: LedgerEntry): PointHistoryItem {
  const { title, detail } = getRule(rule);
  // Only the plus sign has to be added, as negative amounts bring their own minus: 500 gives
  // "+500P". The description is the rule's own detail, else the name of the product bought, else
  // empty.
  return {
    title,
    value: (amount > 0 ? '+' : '') + formatPoints(amount),
    description: detail ?? data.products.find(({ id }) => id === productId)?.productName ?? '',
    subValue: formatKoreanDay(time),
    style: amount > 0 ? { value: earnedValue } : undefined,
  };
}

/** One page of the member's history, the newest entry first. The next page has the entries that are older than `lastId`. */
function getPointHistory(member: Member, request: ServiceRequest): PointHistoryPage {
  // Without `lastId` the limit is Infinity, so all entries count as older and the first page
  // starts with the newest.
  const previousLastId = Number(request.query.get('lastId') ?? Infinity);
  const older = getLedgerEntries(request, member.id).filter(({ id }) => id < previousLastId);
  // Relies on ledger entries in ascending order, so that the last 20 are the newest. With the ids
  // 1 to 45 the pages are 45 to 26, 25 to 6 and 5 to 1.
  const page = older.slice(-PAGE_LENGTH).reverse();
  // The oldest id on this page, from which the next request continues. With exactly 20 entries
  // left nothing follows, so it is undefined and the app can stop.
  const lastId = older.length > PAGE_LENGTH ? page.at(-1)?.id : undefined;
  return { items: page.map(toHistoryItem), defaultStyle, lastId };
}

type Product = (typeof data.products)[number];

/** The products of the points store. A product with a `stock` of null never sells out. */
const productsOf = createServiceState(() => structuredClone(data.products));

/**
 * Fields not named here reach the app unchanged. A `stock` of null leaves out `remainQuantity`,
 * while 0 is sent as 0 along with the sold-out mark.
 */
const toStoreProduct = ({ price, stock, picture, ...names }: Product): StoreProduct => ({
  ...names,
  productPrice: price,
  productThumbnail: artPicturePath(picture.art),
  isSoldOut: toYesNo(stock === 0),
  remainQuantity: stock ?? undefined,
});

/** Wraps a handler for the product in the path. Members who can't buy this product now are refused. */
const requireBuyableProduct = (
  handle: (product: Product, member: Member, request: ServiceRequest) => Answer,
) =>
  requireMember((member, request) => {
    const product = productsOf(request).find(({ id }) => String(id) === request.params.id);
    if (!product) return refuseInNewApi(404, 40400, '상품을 찾을 수 없습니다.');
    if (product.stock === 0) return refuseInNewApi(409, 40900, '품절된 상품입니다.');
    // A balance equal to the price is enough.
    if (getBalance(request, member.id) < product.price)
      return refuseInNewApi(500, 40901, '포인트가 부족합니다.');
    // Passes on the record from the service state, not a copy, so the purchase route can lower its
    // stock.
    return handle(product, member, request);
  });

export const points: Feature = [
  createRoute('main', 'GET', 'v7.2/point/variables', () =>
    answerWithBody<typeof fetchPointVariables>({ result: data.variables as PointVariable[] }),
  ),
  createMemberRoute('newer', 'GET', 'api/point/my', ({ id }, request) => {
    const balance = getBalance(request, id);
    const style = { title: balanceLabel, description: balanceStyle };
    return answerWithResult<typeof fetchPoint>({ balance, description: formatPoints(balance), style });
  }),
  createMemberRoute('newer', 'GET', 'api/point/my/history/recently', (member, request) =>
    answerWithResult<typeof fetchPointList>(getPointHistory(member, request)),
  ),
  createMemberRoute('newer', 'GET', 'api/store/products', (_member, request) =>
    answerWithResult<typeof fetchPointStore>(productsOf(request).map(toStoreProduct)),
  ),
  createRoute(
    'newer',
    'GET',
    'api/store/products/:id',
    requireBuyableProduct(() => answerWithResult<object>({})),
  ),
  createRoute(
    'newer',
    'POST',
    'api/store/products/:id/purchase',
    requireBuyableProduct((product, member, request) => {
      // Nothing is awaited between the checks and these two changes, so no other purchase can come
      // in between and take the last piece or spend the same points.
      addLedgerEntry(request, member.id, 'purchase', { amount: -product.price, productId: product.id });
      // The test for null is needed because `null - 1` is -1 in JavaScript, which would turn an
      // endless stock into a number.
      if (product.stock !== null) product.stock -= 1;
      return answerWithBody<object>({ result: {} }, 201);
    }),
  ),
];
