/*
 * Answers the app's request to compare two cars. Each car is looked up by its id and turned into
 * one side of the reply on its own, with no value that depends on the other car. A side joins the
 * car's stored data with computed costs, monthly prices, picture addresses and the state of each
 * known feature. Values that don't apply to a car are mostly sent as empty ones, so that both
 * sides keep the same sections.
 */
import type { ComparisonReply } from '@/compare/comparisonRecord';
import type { CarCompareDetail, CarCompareOption, CarCompareSide } from '@/compare/types';

import { formatDiscountRate, findCar, isElectric, type Car } from '../cars/catalogue';
import { getAvailableExtras, getRgbColors } from '../cars/equipment';
import {
  monthlyPriceOf,
  calculateYearlyFuelCost,
  calculateYearlyInsurance,
  calculateYearlyTax,
  type BuyType,
} from '../cars/money';
import optionData from '../data/options.json';
import { answerWithData, createRoute, refuse, type Feature, type ServiceRequest } from '../http';
import { formatDuration } from '../pages/car/carTexts';
import { carInteriorUrls, carPhotoUrls, carPictureUrl, carSideToScaleUrl } from '../pictures/urls';

/**
 * A car without an engine or a motor passes that missing value on to the fields derived from it,
 * because `&&` stops there.
 */
function toCompareDetail({ powertrain, grade }: Car): CarCompareDetail {
  const { engine, motor } = powertrain;
  // Torque and speed are joined into one text: 35 at 1500 gives "35.0/1500". This text and the
  // power are each sent under two names below. The motor's values have no speed.
  const torque = engine && `${engine.torque.toFixed(1)}/${engine.torqueRpm}`;
  const power = engine && `${engine.power}/${engine.powerRpm}`;
  return {
    fuel_type: powertrain.fuel,
    engine_size: engine && engine.size,
    fuel_efficiency: powertrain.economy,
    fuel_efficiency_motor: powertrain.electricEconomy,
    engine_type: engine && `${engine.layout} ${engine.cylinders}기통`,
    torque,
    power,
    engine_torque: torque,
    engine_power: power,
    motor_torque: motor && motor.torque.toFixed(1),
    motor_power: motor && String(motor.power),
    zeroback: powertrain.zeroToHundred,
    maximum_speed: powertrain.topSpeed,
    tire: powertrain.tyre,
    co2: powertrain.co2,
    weight: powertrain.weight,
    driving_system: powertrain.drive,
    fuel_tank: powertrain.tank,
    transmission: powertrain.transmission,
    capacity: grade.seats,
  };
}

function toElectricInfo(car: Car): CarCompareSide['electric_car_info'] {
  // For a car that does not count as electric, the empty object leaves both values undefined, so
  // every field below becomes null, even if its powertrain has a battery.
  const { range, battery } = isElectric(car) ? car.powertrain : {};
  // A time of 0 is treated like a missing one and becomes null, not a duration of zero.
  const timeOf = (minutes?: number | null) => (minutes ? formatDuration(minutes) : null);
  return {
    distance_info: {
      compound_distance: range?.combined ?? null,
      city_distance: range?.city ?? null,
      highway_distance: range?.highway ?? null,
    },
    charge_info: {
      battery_amount: battery?.capacity ?? null,
      repid_charging_method: battery?.fastMethod ?? null,
      repid_charging_time: timeOf(battery?.fastMinutes),
      slow_charging_method: battery?.slowMethod ?? null,
      slow_charging_time: timeOf(battery?.slowMinutes),
    },
  };
}

/** The features with their states: 1 standard, 2 for an extra price, 0 not available, -1 not known yet. */
function toCompareOptions(car: Car): CarCompareOption[] {
  // A missing list means that the equipment is not known, which differs from an empty list, where
  // nothing is standard.
  const standardIds = car.grade.features;
  // Each extra can bring several features, so their ids are joined into one flat list.
  const extraIds = getAvailableExtras(car).flatMap(({ features }): number[] => features);
  // Goes through all features in the data's order, so both cars get the same rows and can be
  // compared line by line. Standard equipment is checked before the extras: with 1 as standard and
  // 1 and 2 among the extras, feature 1 gets state 1, feature 2 gets state 2 and feature 3 gets
  // state 0.
  return optionData.features.map(({ id, name }) => {
    if (!standardIds) return { name, state: -1 };
    if (standardIds.includes(id)) return { name, state: 1 };
    return { name, state: extraIds.includes(id) ? 2 : 0 };
  });
}

/** All that the comparison shows of one of the two cars. */
function toComparedCar(request: ServiceRequest, car: Car): CarCompareSide {
  const { brand, model, design, modelYear, grade } = car;
  // Gives the first tag in the text that is not the body style, since the body style is already
  // sent as `tag2`. If there is no other tag, the result is null.
  const getTag = (index: number) =>
    model.tags[index]?.split(',').find((tag) => tag !== design.bodyStyle) ?? null;
  // No discount gives null, not a rate of zero. The function serves two separate discounts: the
  // basic data uses the one for cash, and the brand's purchase offer the one for finance. A car of
  // 50,000,000 won with 2,000,000 off for cash and 3,000,000 for finance is therefore shown at
  // 48,000,000 and 47,000,000.
  const rateOf = (discount: number) => (discount ? formatDiscountRate(car, discount) : null);
  // A way of buying without a monthly price for this car stays in the reply, with null as its
  // amount.
  const monthly = (buyType: BuyType) => ({ monthly_pay: monthlyPriceOf(car, buyType) ?? null });
  return {
    basic_info: {
      id_carbrand: brand.id,
      id_cargrade: grade.id,
      brand: brand.name,
      model: model.name,
      grade: grade.name,
      model_year: modelYear.year,
      price: grade.price,
      discounted: grade.price - grade.discountCash,
      discount_rate: rateOf(grade.discountCash),
      rating: grade.rating,
      state: grade.state,
      imported: brand.imported ? 'Y' : 'N',
      tag1: getTag(0),
      tag2: design.bodyStyle,
      tag3: getTag(1),
      image_url: carPictureUrl(request, modelYear.id),
    },
    detail_info: toCompareDetail(car),
    size_info: {
      width: design.width,
      height: design.height,
      length: design.length,
      wheelbase_distance: design.wheelbase,
      front_image_url: carPictureUrl(request, modelYear.id, 'front'),
      side_image_url: carSideToScaleUrl(request, modelYear.id),
    },
    price_info: {
      tax_price: calculateYearlyTax(car),
      // The insurance depends on the car's price, and a car that is not released yet has no price.
      insurance_price: grade.price ? calculateYearlyInsurance(car) : null,
      fuel_price: calculateYearlyFuelCost(car),
    },
    purchase_info: {
      brand: { price: grade.price - grade.discountFinance, discount_rate: rateOf(grade.discountFinance) },
      installment: monthly('instalment'),
      lease: monthly('lease'),
      rent: monthly('rent'),
    },
    electric_car_info: toElectricInfo(car),
    colors_info: { interior: getRgbColors(car, 'interior'), exterior: getRgbColors(car, 'exterior') },
    images_info: {
      exterior_images: carPhotoUrls(request, modelYear.id),
      interior_images: carInteriorUrls(request, modelYear.id),
    },
    option_info: toCompareOptions(car),
  };
}

export const comparison: Feature = [
  createRoute('main', 'GET', 'v7/car/compare/car-all/:first/:second', (request) => {
    // Both cars must exist before either side is built, so one unknown id refuses the whole
    // comparison. The order in the path decides which car is `first_compare`.
    const [first, second] = [findCar(request.params.first), findCar(request.params.second)];
    if (!first || !second) return refuse(404, '차량을 찾을 수 없습니다.');
    return answerWithData<ComparisonReply>({
      first_compare: toComparedCar(request, first),
      second_compare: toComparedCar(request, second),
    });
  }),
];
