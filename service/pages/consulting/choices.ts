/*
 * Renders the groups of radio buttons and the titled fieldsets that both steps of the consultation
 * form share.
 */
import { markup, type Content } from '../markup';

/**
 * The type of the value matters: a choice is checked only if its value is strictly equal to the
 * chosen one, so 36 doesn't match '36'.
 */
export type Choice = readonly [value: string | number, label: string];

export const renderFieldset = (title: string, content: Content, note?: string) => markup`
<fieldset>
  <legend>${title} ${note && markup`<small>${note}</small>`}</legend>
  ${content}
</fieldset>`;

/** Radio buttons in the look of ordinary buttons, side by side. */
export const renderChoices = (name: string, all: readonly Choice[], chosen?: unknown) => markup`
<div class="choices" style="--columns: ${all.length > 4 ? 3 : all.length}">
  ${all.map(([value, label]) => markup`<label><input type="radio" name="${name}" value="${value}" ${value === chosen && 'checked'}><span>${label}</span></label>`)}
</div>`;
