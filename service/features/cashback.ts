import type { CashbackStatus, CashBenefitItem, InstallmentBenefitItem } from '@/estimate/calculator/types';

import { levelPayment, roundTo } from '../cars/money';
import finance from '../data/finance.json';
import { ok, on, refuse, type Route, type ServiceReply, type ServiceRequest } from '../http';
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
function listBenefits(
  request: ServiceRequest,
  describe: (request: ServiceRequest, card: Card) => { total_benefit: number },
): ServiceReply {
  if (!(Number(request.query.get('price')) >= LOWEST_PRICE)) return refuse(400, '차량 가격을 확인해 주세요.');
  const benefits = finance.cards.map((card) => describe(request, card));
  return ok({ card_company: benefits.sort((one, other) => other.total_benefit - one.total_benefit) });
}

export const cashback: Route[] = [
  on('main', 'GET', 'v7.2/consult/cashback/status', () =>
    ok({ status: finance.rules.cashbackOpen } satisfies CashbackStatus),
  ),
  on('main', 'GET', 'v7.2/consult/cashback/prepayed', (request) => listBenefits(request, cashBenefitOf)),
  on('main', 'GET', 'v7.2/consult/cashback/installment', (request) =>
    Number(request.query.get('month')) > 0
      ? listBenefits(request, installmentBenefitOf)
      : refuse(400, '할부 기간을 확인해 주세요.'),
  ),
];
