import axios from 'axios';

import { BANNER_INFO, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { requireList } from '@/core/api/requests';
import { settings } from '@/core/config/settings';

import { ZERO_AD_ID } from './getUserIdfa';
import type { AdItem, AdMeasure, AdsMeasureRequest } from './types';

/** What the ad network expects for a device without an advertising ID. */
const NO_AD_ID = '00000000-0000-0000-0000-000000000000';

type Field = readonly [name: string, value: unknown];

type MeasureQuery = Omit<AdsMeasureRequest, 'key' | 'version' | 'scode'>;

/** Asks the main server which ads belong to a placement: their code for the ad network, their size and their number. */
export async function requestAdsMeasureBannerData({
  deviceType,
  locationPage,
  locationTag1,
  locationTag2,
  idCarBrand,
  option,
}: MeasureQuery): Promise<MainApiEnvelope<AdMeasure[]>> {
  const optional: Field[] = [
    ['location_tag1', locationTag1],
    ['location_tag2', locationTag2],
    ['id_carbrand', idCarBrand],
    ['option', option],
  ];
  const fields: Field[] = [
    ['dev_mode', 'real'],
    ['device_type', deviceType],
    ['location_page', locationPage],
    ...optional.filter(([, value]) => value),
  ];
  // The server doesn't decode these values, so they must not be encoded.
  const query = fields.map(([name, value]) => `${name}=${value}`).join('&');
  const reply = await apiClient.get<MainApiEnvelope<AdMeasure[]>>(`${V7}/${BANNER_INFO}?${query}`);
  return reply.data;
}

type AdNetworkBannerRequest = {
  appCode: string;
  platform: 'android' | 'iphone';
  scodeType: 'adid' | 'idfa';
  /** The advertising ID of the device. */
  scode: string;
  version: string;
  dim: string;
  count: number;
};

/** Loads ads from the ad network. Advertisers enter the data of an ad themselves, so any field can be missing. */
export async function fetchAdsBannerData(
  request: AdNetworkBannerRequest,
): Promise<readonly (Partial<AdItem> | null)[]> {
  const { host, packageId, publisherKey, encodedPublisherKey, timestamp } = settings.adNetwork;
  const advertisingId = request.scode === ZERO_AD_ID ? NO_AD_ID : request.scode;
  const fields: Field[] = [
    ['api_version', '2.1.0'],
    ['ad_form', 'banner'],
    ['content_type', 'json'],
    ['package', packageId],
    ['scode_type', request.scodeType],
    ['platform', request.platform],
    ['sdk_type', 's2s'],
    ['sdk_version', '5.2.2'],
    ['pakey', publisherKey],
    ['paenc', encodedPublisherKey],
    ['timestamp', timestamp],
    ['creative_type', 'img'],
    ['support_ad_shape', 'banner'],
    ['code', request.appCode],
    ['scode', advertisingId],
    ['version', request.version],
    ['ad_dim', request.dim],
    ['secure', 1],
    ['ad_count', request.count || 1],
  ];
  const query = fields.map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`).join('&');
  type Reply = { ads?: (Partial<AdItem> | null)[] | null };
  return requireList((await axios.get<Reply>(`${host}/caulyImpress?${query}`)).data.ads);
}

/** Reports to the ad network that an ad is shown. */
async function fetchAdsExposureData(address: string): Promise<void> {
  if (address) await axios.get(address);
}

export async function fetchAdsExposureAllData(ads: readonly AdItem[]): Promise<void> {
  await Promise.all(ads.map(({ inform }) => fetchAdsExposureData(inform)));
}
