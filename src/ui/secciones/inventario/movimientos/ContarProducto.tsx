/*
 * Window for counting or weighing a single product. What is typed lives in the capture owned by
 * the caller; on each render it is read again and evaluated with leerConteo against the current
 * stock, and that evaluation feeds the button, the steps and the summary. A count that matches is
 * saved directly, while one that does not goes through a confirmation that keeps its own copy of
 * the evaluation. Both paths end in guardar, which registers, announces and closes, in that order.
 */
import { useState } from 'react';
import { redondearCantidad } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import { leerConteo } from '../../../../reglas/existencias/borradorDeConteo.ts';
import {
  conSigno,
  type EvaluacionConteo,
  motivosConteoPara,
  textoDelMotivo,
  textosDeConteo,
  ultimoConteoDe,
} from '../../../../reglas/existencias/conteos.ts';
import { haceDiasTexto } from '../../../../reglas/existencias/mermas.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTaparDinero } from '../../../compartido/dinero/useTaparDinero.ts';
import type { PropiedadesDeUno } from '../../../compartido/productos/ElegirProducto.tsx';
import { avisarHecho } from '../../../componentes/avisos/avisoHecho.ts';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { IconScale } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas, FichaDeArriba, TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { Confirmar } from '../../../componentes/ventanas/Confirmar.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ElegirMotivo } from '../ElegirMotivo.tsx';
import { AsiQuedaElConteo } from './AsiQuedaElConteo.tsx';
import { CuantoHay } from './CuantoHay.tsx';
import { type ConCapturaDeConteo, contadoDe, escribirConteo, useLoQueHabia } from './capturaDeConteo.ts';
import { MomentoDelConteo } from './MomentoDelConteo.tsx';
import './Movimientos.css';

/** Lo que hay de verdad de un producto y, si no cuadra, por qué. */
export function ContarProducto({
  open,
  prod,
  escrito,
  hayCaptura,
  poner,
  onOtro,
  onClose,
}: PropiedadesDeUno & ConCapturaDeConteo) {
  const { libre, verExistencia, conteos, registrarConteos, oculta } = useStore((t) => ({
    libre: t.stockLibre(prod.id),
    verExistencia: t.verExistencia,
    conteos: t.conteos,
    registrarConteos: t.registrarConteos,
    oculta: t.oculta,
  }));
  // Covers the amounts that come inside sentences; oculta does the same for a loose figure such as
  // the cost.
  const tapar = useTaparDinero();
  /** Lo que se preguntó es lo que se guarda, aunque mientras se contesta se venda algo. */
  const [porCorregir, setPorCorregir] = useState<EvaluacionConteo | null>(null);

  // Each change is partial and tied to this product's id, so the text, the reason and the moment
  // of the count can be sent separately by their own controls.
  const escribir = (cambios: Parameters<typeof escribirConteo>[1]) => poner(escribirConteo(prod.id, cambios));
  const contado = contadoDe(escrito, prod.id);
  const ahora = verExistencia(prod);
  // Evaluated again on each render, so a sale that changes the stock while the person is counting
  // is reflected in c at once.
  const c = leerConteo(contado, { prod, ahora, habia: useLoQueHabia(escrito).get(prod.id), libre });
  // What open tickets have set aside: a stock of 12 with 9.5 free leaves 2.5. It is rounded
  // because of decimal residues, and the row at the top appears just when it is above zero.
  const enTickets = redondearCantidad(prod.stock - libre);
  const ultimo = ultimoConteoDe(prod, conteos);

  // Receives the evaluation as an argument instead of reading c, since after a confirmation the
  // one to save is the one that was asked about, and c may have changed meanwhile.
  const guardar = (evaluado: EvaluacionConteo) => {
    // The confirmation closes before registering. If that fails, the person is back in the capture
    // window with what was typed.
    setPorCorregir(null);
    const conteo = { prod, c: evaluado, otro: contado.otro };
    // A falsy result stops here: there is no success notice and the window stays open.
    if (!registrarConteos([conteo], { accion: 'Corregir la existencia' })) return;
    // prod is the one from this render, with its stock before the correction, so the difference is
    // added to it. If the question was about −2 on a stock of 10 and one was sold before
    // answering, the notice says 9 − 2 = 7.
    const quedan = cantidadDeProducto(redondearCantidad(prod.stock + evaluado.dif), prod);
    avisarHecho(
      evaluado.cuadra
        ? { titulo: 'Conteo anotado', detalle: `${prod.nombre}: cuadró con lo que tenía Tarvi.` }
        : { titulo: 'Existencia corregida', detalle: `${prod.nombre}: ahora hay ${quedan}.` },
    );
    onClose();
  };

  // The reason step appears when there is a real amount and it differs, and its options depend on
  // the sign of the difference. Saving looks at cuadra: true saves at once, false stores c in
  // porCorregir, which is also what opens the confirmation. Its "Revisar" option puts that back to
  // null and leaves the capture as it was.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={`Pesar o contar: ${prod.nombre}`}
      sub="Escribe lo que hay de verdad en el estante."
      verbo={c.dif !== 0 && !c.problema ? `Guardar conteo · ${conSigno(c.dif, c.base)}` : 'Guardar conteo'}
      icono={IconScale}
      alGuardar={() => (c.cuadra ? guardar(c) : setPorCorregir(c))}
      cancelar="Otro producto"
      alCancelar={onOtro}
      falta={c.problema}
      sePierde={open && hayCaptura && 'Lo que contaste se pierde.'}
    >
      <FichaDeArriba
        datos={[
          { nombre: 'En el sistema', valor: cantidadDeProducto(prod.stock, prod) },
          { nombre: 'Costo', valor: oculta(formatearPesos(prod.costo)) },
          ...(enTickets > 0
            ? [{ nombre: 'En tickets abiertos', valor: cantidadDeProducto(enTickets, prod) }]
            : []),
          { nombre: 'Último conteo', valor: ultimo ? haceDiasTexto(ultimo, new Date()) : 'Nunca' },
        ]}
      />
      <Columnas ancha="primera">
        <Columna
          paso={1}
          hecho={c.real !== null}
          titulo={c.base === 'kilo' || c.base === 'litro' ? 'Pésalo' : 'Cuéntalo'}
        >
          <CuantoHay
            prod={prod}
            base={c.base}
            enTickets={enTickets}
            texto={contado.texto}
            alEscribir={(texto) => escribir({ texto })}
          />
          {c.aviso && <NotaDeEfecto tono="warn">{c.aviso}</NotaDeEfecto>}
          <MomentoDelConteo ahora={ahora} contado={contado} c={c} escribir={escribir} />
          {c.real !== null && c.dif !== 0 && (
            <>
              <TituloDePaso paso={2} hecho={c.motivo !== null}>
                ¿Por qué no cuadra?
              </TituloDePaso>
              <ElegirMotivo
                nombre="¿Por qué no cuadra?"
                motivos={motivosConteoPara(c.dif)}
                motivoId={contado.motivoId}
                otro={contado.otro}
                poner={escribir}
              />
              {c.motivo?.nota && <p className="mov-nota">{c.motivo.nota}</p>}
            </>
          )}
        </Columna>
        <Columna fija titulo="Así queda">
          <AsiQuedaElConteo prod={prod} c={c} />
        </Columna>
      </Columnas>
      <Confirmar
        open={porCorregir !== null}
        onClose={() => setPorCorregir(null)}
        title={`¿Corregir ${prod.nombre}?`}
        verbo="Corregir existencia"
        cancelar="Revisar"
        alConfirmar={() => porCorregir && guardar(porCorregir)}
      >
        {porCorregir && textosDeConteo(porCorregir).map((frase) => <p key={frase}>{tapar(frase)}</p>)}
        <p>Motivo: {porCorregir && textoDelMotivo(porCorregir, contado.otro)}.</p>
      </Confirmar>
    </VentanaDeCaptura>
  );
}
