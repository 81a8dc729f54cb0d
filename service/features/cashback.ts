import type {
  requestAutoCashbackCashBenefit,
  requestAutoCashbackInstallmentBenefit,
  requestAutoCashbackOpenStatus,
} from '@/estimate/calculator/cashback/cashbackApi';
import type { CashBenefitItem, InstallmentBenefitItem } from '@/estimate/calculator/types';

import { calculateMonthlyPayment, roundToStep } from '../cars/money';
import finance from '../data/finance.json';
import {
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { logoUrl } from '../pictures/urls';

type Card = (typeof finance.cards)[number];

/** In won. The app doesn't ask for the benefits of a lower price. */
const LOWEST_PRICE = 300;

/** What the buyer gets back from the card company and from this service. Both rates are percentages of the price. */
function calculateBenefit(request: ServiceRequest, card: Card, cardRate: number, serviceRate: number) {
  const amountAt = (rate: number) => roundToStep(10, (Number(request.query.get('price')) * rate) / 100);
  return {
    image_url: logoUrl(request, card),
    card_benefit_name: card.benefitName ?? undefined,
    card_company_benefit: amountAt(cardRate),
    kavrin_benefit: amountAt(serviceRate),
    total_percentage: Number((cardRate + serviceRate).toFixed(2)),
    total_benefit: amountAt(cardRate) + amountAt(serviceRate),
  };
}

const toCashBenefit = (request: ServiceRequest, card: Card): CashBenefitItem => ({
  ...calculateBenefit(request, card, card.cashRate, card.serviceRate),
  card_company_percentage: card.cashRate,
  kavrin_percentage: card.serviceRate,
});

function toInstallmentBenefit(request: ServiceRequest, card: Card): InstallmentBenefitItem {
  const { query } = request;
  const { instalmentRate: rate, repayment } = card;
  const months = Number(query.get('month'));
  const loan = Number(query.get('price')) * (1 - Number(query.get('prepayed_rate')));
  // With "even" repayments the same part of the loan is paid back every month, and the interest falls. Otherwise the
  // payment is the same every month.
  const interest =
    repayment === 'even'
      ? (loan * (rate / 1200) * (months + 1)) / 2
      : calculateMonthlyPayment(loan, rate, months) * months - loan;
  return {
    ...calculateBenefit(request, card, card.instalmentCashRate, card.instalmentServiceRate),
    interest_rate: rate,
    repayment_type: repayment,
    monthly_pay: roundToStep(10, (loan + interest) / months),
    interest_total: roundToStep(10, interest),
  };
}

/** The benefits of all cards, the largest first. */
const rankCardBenefits = <Item extends { total_benefit: number }>(
  request: ServiceRequest,
  toBenefit: (request: ServiceRequest, card: Card) => Item,
) =>
  finance.cards
    .map((card) => toBenefit(request, card))
    .sort((one, other) => other.total_benefit - one.total_benefit);

/** Wraps a handler for requests that have a car's price in the query. Any other request is refused. */
const requirePrice = (answer: (request: ServiceRequest) => Answer) => (request: ServiceRequest) =>
  Number(request.query.get('price')) >= LOWEST_PRICE
    ? answer(request)
    : refuse(400, '차량 가격을 확인해 주세요.');

export const cashback: Feature = [
  createRoute('main', 'GET', 'v7.2/consult/cashback/status', () =>
    answerWithData<typeof requestAutoCashbackOpenStatus>({ status: toYesNo(finance.rules.cashbackOpen) }),
  ),
  createRoute(
    'main',
    'GET',
    'v7.2/consult/cashback/prepayed',
    requirePrice((request) =>
      answerWithData<typeof requestAutoCashbackCashBenefit>({
        card_company: rankCardBenefits(request, toCashBenefit),
      }),
    ),
  ),
  createRoute(
    'main',
    'GET',
    'v7.2/consult/cashback/installment',
    requirePrice((request) =>
      Number(request.query.get('month')) > 0
        ? answerWithData<typeof requestAutoCashbackInstallmentBenefit>({
            card_company: rankCardBenefits(request, toInstallmentBenefit),
          })
        : refuse(400, '할부 기간을 확인해 주세요.'),
    ),
  ),
];
