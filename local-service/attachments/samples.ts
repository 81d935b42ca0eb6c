import type { SampleFile } from "./fileFacts";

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

/** In every service from its start. A story or a script attaches one as `factsOf(jars)`. */
export const samples: readonly SampleFile[] = [jars];
