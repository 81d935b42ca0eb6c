import type { SampleFile } from "./fileFacts";
import * as pictures from "./samplePictures";

export const jars: SampleFile = {
  ref: "att_jars",
  name: "jars.csv",
  content_type: "text/csv",
  content: [
    "jar,plant,variety,harvest",
    "1,Runner bean,Painted Lady,2024",
    "2,Broad bean,Crimson Flowered,2023",
    "3,Tomato,Black Plum,2024",
    "",
  ].join("\n"),
};

export const helpers: SampleFile = {
  ref: "att_helpers",
  name: "helpers.csv",
  content_type: "text/csv",
  content: "name,from,until\nTomasz,10:00,12:00\nAmira,12:00,14:00\n",
};

/** In every service from its start. A story or a script attaches one as `factsOf(jars)`. */
export const samples: readonly SampleFile[] = [helpers, ...Object.values(pictures), jars];
