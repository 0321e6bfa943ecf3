/** Cuál de los dos periodos. */
export const Letra = ({ de }: { de: 'A' | 'B' }) => (
  <i className="rp-letra" data-letra={de}>
    {de}
  </i>
);
