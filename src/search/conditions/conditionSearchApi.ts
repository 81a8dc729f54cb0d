import { CAR_SEARCH_ELECTRIC, CAR_SEARCH_NORMAL, CAR_SEARCH_PARAMS, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { withQuery } from '@/core/api/withQuery';

import type {
  ConditionSearchQuery,
  ElectricConditionSearchQuery,
  SearchResultPage,
  SliderParams,
} from './types';

export const MODELS_PER_PAGE = 50;

type Parameters = Record<string, string | number | undefined>;

const get = <Data>(path: string, parameters: Parameters) =>
  failureAsValue(apiClient.get<MainApiEnvelope<Data | null>>(withQuery(`${V7}/${path}`, parameters)));

/** Both searches begin and end with the same keys. */
const search = (path: string, query: ConditionSearchQuery, conditions: Parameters) =>
  get<SearchResultPage>(path, {
    page: query.pageNum ?? 1,
    page_per_count: query.itemsPerPage ?? MODELS_PER_PAGE,
    query_mode: query.mode ?? 'all',
    ...conditions,
    state: query.status,
    options: query.option,
    query_order: query.order,
  });

const commonConditions = (query: ConditionSearchQuery) => ({
  price_min: query.minPrice,
  price_max: query.maxPrice,
  body_style: query.carType,
  fuel_type: query.fuelType,
  capacity: query.capacity,
  id_carbrand_list: query.brandId,
});

export const fetchNonElectricSearchResultData = (query: ConditionSearchQuery) =>
  search(CAR_SEARCH_NORMAL, query, {
    ...commonConditions(query),
    fuel_eff_min: query.minFuel,
    fuel_eff_max: query.maxFuel,
    driving_system: query.drivingSystem,
    engine_type: query.engineType,
    air_intake: query.intakeSystem,
    cc_min: query.minCc,
    cc_max: query.maxCc,
    torque_min: query.minTorque,
    torque_max: query.maxTorque,
    power_min: query.minPower,
    power_max: query.maxPower,
    mission: query.transmissionType,
    zero_to_hundred_min: query.minZeroToHundred,
    zero_to_hundred_max: query.maxZeroToHundred,
  });

export const fetchElectricSearchResultData = (query: ElectricConditionSearchQuery) =>
  search(CAR_SEARCH_ELECTRIC, query, {
    area_1: query.city,
    area_2: query.division,
    ...commonConditions(query),
    fuel_eff_min: query.minElectricPower,
    fuel_eff_max: query.maxElectricPower,
    battery_amount_min: query.minBatteryCapacity,
    battery_amount_max: query.maxBatteryCapacity,
    driving_distance_min: query.minDistanceToEmpty,
    driving_distance_max: query.maxDistanceToEmpty,
    speed_min: query.minMaximumSpeed,
    speed_max: query.maxMaximumSpeed,
    torque_min: query.minMotorTorque,
    torque_max: query.maxMotorTorque,
    motor_min: query.minMotorPower,
    motor_max: query.maxMotorPower,
  });

export const fetchSliderData = ({ mode }: { mode: 'normal' | 'electric' }) =>
  get<SliderParams>(CAR_SEARCH_PARAMS, { mode });
