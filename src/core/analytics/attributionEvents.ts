import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';

/** Sends an event only to Airbridge. Used for events that show how well links and campaigns work. */
export function sendCustomAirbridgeEvent(name: string, attributes: Record<string, unknown> = {}): void {
  if (Object.keys(attributes).length > 0) airbridge.sendEvent(name, attributes);
  else airbridge.sendEvent(name);
}

/** Tells Braze which advertising campaign has led the user to the app, as soon as Airbridge has found that out. */
export function integradeWithBraze(): void {
  airbridge.onAttribution((attribution) => {
    const getValue = (field: string) => attribution[field] ?? null;
    braze.setAttributionData({
      network: getValue('attributedChannel'),
      campaign: getValue('attributedCampaign'),
      adGroup: getValue('attributedAdGroup'),
      creative: getValue('attributedAdCreative'),
    });
    braze.setCustomUserAttributes({
      airbridge_ad_content: getValue('attributedContent'),
      airbridge_term: getValue('attributedTerm'),
      airbridge_sub_id: getValue('attributedSubPublisher'),
      airbridge_sub_id_1: getValue('attributedSubSubPublisher1'),
      airbridge_sub_id_2: getValue('attributedSubSubPublisher2'),
      airbridge_sub_id_3: getValue('attributedSubSubPublisher3'),
    });
  });
}
