import type {
  requestAutoCashbackCashBenefit,
  requestAutoCashbackInstallmentBenefit,
  requestAutoCashbackOpenStatus,
} from '@/estimate/calculator/cashback/cashbackApi';
import type { CashBenefitItem, InstallmentBenefitItem } from '@/estimate/calculator/types';

import { levelPayment, roundTo } from '../cars/money';
import finance from '../data/finance.json';
import { ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { logoUrl } from '../pictures/urls';

type Card = (typeof finance.cards)[number];

const LOWEST_PRICE = 300;

function benefitOf(request: ServiceRequest, card: Card, cardRate: number, serviceRate: number) {
  const amountAt = (rate: number) => roundTo(10, (Number(request.query.get('price')) * rate) / 100);
  return {
    image_url: logoUrl(request, card),
    card_benefit_name: card.benefitName ?? undefined,
    card_company_benefit: amountAt(cardRate),
    kavrin_benefit: amountAt(serviceRate),
    total_percentage: Number((cardRate + serviceRate).toFixed(2)),
    total_benefit: amountAt(cardRate) + amountAt(serviceRate),
  };
}

const cashBenefitOf = (request: ServiceRequest, card: Card): CashBenefitItem => ({
  ...benefitOf(request, card, card.cashRate, card.serviceRate),
  card_company_percentage: card.cashRate,
  kavrin_percentage: card.serviceRate,
});

function installmentBenefitOf(request: ServiceRequest, card: Card): InstallmentBenefitItem {
  const { query } = request;
  const { instalmentRate: rate, repayment } = card;
  const months = Number(query.get('month'));
  const loan = Number(query.get('price')) * (1 - Number(query.get('prepayed_rate')));
  const interest =
    repayment === 'even'
      ? (loan * (rate / 1200) * (months + 1)) / 2
      : levelPayment(loan, rate, months) * months - loan;
  return {
    ...benefitOf(request, card, card.instalmentCashRate, card.instalmentServiceRate),
    interest_rate: rate,
    repayment_type: repayment,
    monthly_pay: roundTo(10, (loan + interest) / months),
    interest_total: roundTo(10, interest),
  };
}

/** Every card's benefit, the largest first. */
const rank = <Item extends { total_benefit: number }>(
  request: ServiceRequest,
  describe: (request: ServiceRequest, card: Card) => Item,
) =>
  finance.cards
    .map((card) => describe(request, card))
    .sort((one, other) => other.total_benefit - one.total_benefit);

const forPrice = (answer: (request: ServiceRequest) => Answer) => (request: ServiceRequest) =>
  Number(request.query.get('price')) >= LOWEST_PRICE
    ? answer(request)
    : refuse(400, '차량 가격을 확인해 주세요.');

export const cashback: Feature = [
  on('main', 'GET', 'v7.2/consult/cashback/status', () =>
    ok<typeof requestAutoCashbackOpenStatus>({ status: finance.rules.cashbackOpen }),
  ),
  on(
    'main',
    'GET',
    'v7.2/consult/cashback/prepayed',
    forPrice((request) =>
      ok<typeof requestAutoCashbackCashBenefit>({ card_company: rank(request, cashBenefitOf) }),
    ),
  ),
  on(
    'main',
    'GET',
    'v7.2/consult/cashback/installment',
    forPrice((request) =>
      Number(request.query.get('month')) > 0
        ? ok<typeof requestAutoCashbackInstallmentBenefit>({
            card_company: rank(request, installmentBenefitOf),
          })
        : refuse(400, '할부 기간을 확인해 주세요.'),
    ),
  ),
];
