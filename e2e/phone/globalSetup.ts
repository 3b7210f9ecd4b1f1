// Once for the whole run: the two builds share the pictures and fonts, and may be made side by side.
export { buildAssets as default } from '../../scripts/tooling/webBuild'
