import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';

/** One event for Airbridge alone: the probes that show how links and campaigns arrive. */
export function sendCustomAirbridgeEvent(name: string, attributes: Record<string, unknown> = {}): void {
  if (Object.keys(attributes).length > 0) airbridge.sendEvent(name, attributes);
  else airbridge.sendEvent(name);
}

/** Copies each attribution result of Airbridge into Braze, so that campaigns can address it. */
export function integradeWithBraze(): void {
  airbridge.onAttribution((attribution) => {
    const value = (field: string) => attribution[field] ?? null;
    braze.setAttributionData({
      network: value('attributedChannel'),
      campaign: value('attributedCampaign'),
      adGroup: value('attributedAdGroup'),
      creative: value('attributedAdCreative'),
    });
    braze.setCustomUserAttributes({
      airbridge_ad_content: value('attributedContent'),
      airbridge_term: value('attributedTerm'),
      airbridge_sub_id: value('attributedSubPublisher'),
      airbridge_sub_id_1: value('attributedSubSubPublisher1'),
      airbridge_sub_id_2: value('attributedSubSubPublisher2'),
      airbridge_sub_id_3: value('attributedSubSubPublisher3'),
    });
  });
}
